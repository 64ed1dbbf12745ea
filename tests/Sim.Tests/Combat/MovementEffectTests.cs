namespace Skarn.Sim.Tests;

public sealed class MovementEffectTests
{
    /// <summary>Gives the player a buffer that moves it by this effect, as the sender wills it.</summary>
    static void Move(TestBattle battle, EffectDefineBuff effect, Point3 aim = default, int sender = 0, ObjectID bullet = default, int life = 1000)
    {
        effect.effectType = EffectDefine.EffectType.movePos;
        effect.onEventCondition = new() { tryTriggerEvent = TriggerEvent.BuffStart };
        var id = $"move {Engine.Range(0, int.MaxValue)}";
        Config.AddBufferConfig(id, new() { life = life, effects = [effect] });
        BufferManage.Instance.AddBuffer(battle.Player(0), battle.Player(sender), id, 1, new() { skillSelectPos = aim, bulletObj = bullet });
    }

    /// <summary>An effect of a skill, which has an aim but no buffer.</summary>
    static void Use(TestBattle battle, EffectDefineSkill effect, Point3? aim = null)
    {
        if (effect.effectType == default) effect.effectType = EffectDefine.EffectType.movePos;
        effect.Excute(new(battle.Player(0), [new() { target = battle.Player(0), pos = aim }], 0, 0));
    }

    static int Get(TestBattle battle, string attrName) => Engine.GetInt(battle.Player(0), attrName);

    static int Distance(TestBattle battle) => Point3.Distance2D(Point3.Zero, Engine.GetPosition(battle.Player(0)));

    /// <summary>The player looks along +z and walks along +x, if at all.</summary>
    [Theory]
    [InlineData(EffectDefine.movePos_MoveType.curPosOffset_RoleFaceDir, false, 0, "0,300")]
    [InlineData(EffectDefine.movePos_MoveType.curPosOffset_RoleFaceDir, false, 90, "300,0")]
    [InlineData(EffectDefine.movePos_MoveType.curPosOffset_RoleMoveDir, true, 0, "300,0")]
    [InlineData(EffectDefine.movePos_MoveType.curPosOffset_RoleMoveDir, false, 0, "0,-75")]      // no dash, so its own move counts
    public void Dash_goes_the_way_the_player_faces_or_walks(EffectDefine.movePos_MoveType type, bool walks, int offset, string place)
    {
        using var battle = Arena.Open(null, (0, 0));
        var player = battle.Player(0);
        if (walks) Engine.Move(player, 90, 300);

        Move(battle, new() { movePos_moveType = type, movePos_speed = 1200, movePos_time = 250, movePos_forwardOffset = offset }, life: 500);
        Assert.Equal(1, Get(battle, Attr.cantRotate));

        // Its own moves are dropped until the dash is over.
        battle.Do(0, new SimOperationMove { angle = 180, beginPos = Engine.GetPosition(player) });
        battle.Run(300);
        Assert.Equal(place, battle.PlaceOf(player));
        Assert.False(Engine.GetBool(player, Attr.ignoreClientMove));
        Assert.Equal(place == "0,-75" ? 0 : 1, battle.TakeSent(SimCustomID.unlockSendMove).Length);

        battle.Run(300);
        Assert.Equal(0, Get(battle, Attr.cantRotate));
    }

    [Fact]
    public void Second_dash_goes_on_the_way_of_the_first()
    {
        using var battle = Arena.Open(null, (0, 0));
        var further = new EffectDefineSkill { effectType = EffectDefine.EffectType.continueFixRushAngle, movePos_speed = 1000, movePos_time = 100 };
        Move(battle, new() { movePos_speed = 1000, movePos_time = 100, movePos_forwardOffset = 90 }, life: 200);
        battle.Run(400);
        Use(battle, further);
        battle.Run(200);
        Assert.Equal("200,0", battle.PlaceOf(battle.Player(0)));

        // A dash along the walk of one who stands ends this.
        Move(battle, new() { movePos_moveType = EffectDefine.movePos_MoveType.curPosOffset_RoleMoveDir });
        Use(battle, further);
        battle.Run(200);
        Assert.Equal("200,0", battle.PlaceOf(battle.Player(0)));
    }

    /// <summary>The blink reaches from 200 to 600 units. The player looks along +z.</summary>
    [Theory]
    [InlineData(300, 0, "300,0", null)]
    [InlineData(640, 0, "640,0", null)]
    [InlineData(651, 0, "0,0", "error 超出闪现最远距离！！")]
    [InlineData(50, 0, "200,0", null)]
    [InlineData(0, 0, "0,200", null)]
    [InlineData(null, 0, "0,0", "error 选择目标点失败！！")]
    [InlineData(null, 1, "0,400", null)]
    public void Blink_leads_to_the_aim_within_its_reach(int? aimX, int ai, string place, string? error)
    {
        using var battle = Arena.Open(null, (0, 0));
        Engine.SetAttr(battle.Player(0), Attr.ai, ai == 1);
        Use(battle, new() { movePos_moveType = EffectDefine.movePos_MoveType.selectPos, movePos_SelectPosMaxDistance = 600, movePos_SelectPosMinDistance = 200 },
            aimX is { } x ? new Point3(x, 0, 0) : null);
        Assert.Equal(place, battle.PlaceOf(battle.Player(0)));
        Assert.Equal(error == null ? [] : [error], battle.TakeErrors());
    }

    /// <summary>Until his screen hears of the blink it tells of the place that he has left.</summary>
    [Fact]
    public void Late_word_undoes_no_blink()
    {
        using var battle = Arena.Open(null, (0, 0));
        Use(battle, new() { movePos_moveType = EffectDefine.movePos_MoveType.selectPos, movePos_SelectPosMaxDistance = 600 }, new Point3(150, 0, 0));
        battle.Run(300);
        battle.Do(0, new SimOperationMove { angle = 0, beginPos = new(0, 0, 40) });
        battle.Run(100);
        battle.Do(0, new SimOperationStopMove { stopPos = new(0, 0, 70) });
        battle.Run(100);
        Assert.Equal("150,0", battle.PlaceOf(battle.Player(0)));

        // Now it knows, and the way back is a way like others.
        foreach (var x in (ReadOnlySpan<int>)[150, 60])
        {
            battle.Do(0, new SimOperationStopMove { stopPos = new(x, 0, 0) });
            battle.Run(400);
        }
        Assert.Equal("60,0", battle.PlaceOf(battle.Player(0)));
    }

    /// <summary>The ground ends at 2000.</summary>
    [Theory]
    [InlineData(1700, 350, 1900, 2000)]     // back by a fifth of the way
    [InlineData(1800, 900, 1801, 2000)]     // as far as one can walk
    public void Blink_beyond_the_ground_ends_on_it(int from, int aim, int least, int most)
    {
        using var battle = Arena.Open(null, (from, 0));
        Use(battle, new() { movePos_moveType = EffectDefine.movePos_MoveType.selectPos, movePos_SelectPosMaxDistance = 1000 }, new Point3(aim, 0, 0));
        Assert.InRange(Engine.GetPosition(battle.Player(0)).x, least, most);
        Assert.Empty(battle.TakeErrors());
    }

    /// <summary>The wall begins at 1500. Beside it is ground, but none for a whole body.</summary>
    [Fact]
    public void Blink_to_a_wall_ends_before_it_on_the_way()
    {
        foreach (var aim in (ReadOnlySpan<int>)[440, 455, 475, 495])
        {
            using var battle = Arena.Open(null, (1000, 0));
            Use(battle, new() { movePos_moveType = EffectDefine.movePos_MoveType.selectPos, movePos_SelectPosMaxDistance = 600 }, new Point3(aim, 0, 0));
            var place = Engine.GetPosition(battle.Player(0));
            Assert.Equal(0, place.z);
            Assert.InRange(place.x, 1300, 1450);
        }
    }

    /// <summary>A rock of radius 150 lies at 400. Who stood in its place when it came moves about in it, and may leave it.</summary>
    [Theory]
    [InlineData(0, 500, 230)]
    [InlineData(0, 600, 600)]
    [InlineData(350, 100, 450)]
    [InlineData(350, 300, 650)]
    public void Blink_leads_over_a_rock_and_not_into_it(int from, int aim, int place)
    {
        using var battle = Arena.Open(null, (from, 0));
        battle.Spawn(SampleContent.Rock, 400, 0);
        Use(battle, new() { movePos_moveType = EffectDefine.movePos_MoveType.selectPos, movePos_SelectPosMaxDistance = 1000 }, new Point3(aim, 0, 0));
        Assert.Equal($"{place},0", battle.PlaceOf(battle.Player(0)));
    }

    /// <summary>The ground ends at x 2000, and his walk has led him a little further.</summary>
    [Fact]
    public void Push_begins_where_a_blink_of_the_same_frame_leads()
    {
        using var battle = Arena.Open(null, (1990, 0));
        battle.Do(0, new SimOperationMove { angle = 90, beginPos = new(1990, 0, 0) });
        battle.Run(200);
        Assert.True(Engine.GetPosition(battle.Player(0)).x > 2000);
        Use(battle, new() { movePos_moveType = EffectDefine.movePos_MoveType.selectPos, movePos_SelectPosMaxDistance = 600 }, new Point3(-500, 0, 0));
        Move(battle, new() { movePos_speed = 1000, movePos_time = 100 });
        battle.Run(200);
        Assert.InRange(Engine.GetPosition(battle.Player(0)).x, 1300, 1600);
    }

    [Theory]
    [InlineData(100, 1, true)]
    [InlineData(500, 0, true)]
    [InlineData(500, 1, false)]
    public void Player_returns_to_where_it_was(int time, int cantMove, bool returns)
    {
        using var battle = Arena.Open(null, (0, 0));
        Use(battle, new() { movePos_moveType = EffectDefine.movePos_MoveType.targetPos, movePos_SourcePosIndex = 3 });
        battle.Place(battle.Player(0), 500, 0);
        Engine.SetAttr(battle.Player(0), Attr.cantMove, cantMove);

        Use(battle, new() { movePos_moveType = EffectDefine.movePos_MoveType.backPos, movePos_SourcePosIndex = 3, movePos_time = time });
        battle.Run(time + 50);
        Assert.Equal(returns ? "0,0" : "500,0", battle.PlaceOf(battle.Player(0)));
        Assert.Empty(battle.TakeErrors());

        Use(battle, new() { movePos_moveType = EffectDefine.movePos_MoveType.backPos, movePos_SourcePosIndex = 4 });
        Assert.Single(battle.TakeErrors());
    }

    /// <summary>The sender stands 200 units to the left, the bullet 200 units behind.</summary>
    [Theory]
    [InlineData(false, false, false, "200,0")]
    [InlineData(false, true, false, "0,200")]
    [InlineData(true, false, false, "-200,0")]
    [InlineData(false, false, true, "0,0")]
    public void Knock_back_pushes_from_the_bullet_or_the_sender(bool pulls, bool byBullet, bool isFix, string place)
    {
        using var battle = Arena.Open(config => config.GetbulletConfig(SampleContent.ArrowBullet)!.delayActiveTime = 1000, (0, 0), (-1000, 0), (-200, 0), (0, -200));
        Engine.SetAttr(battle.Player(0), Attr.isFix, isFix);
        var bullet = byBullet ? battle.Fire(SampleContent.ArrowBullet, player: 3) : default;

        Move(battle, new() { movePos_moveType = EffectDefine.movePos_MoveType.hitBackMove, movePos_speed = 1000, movePos_time = 200, movePos_antiHitBack = pulls }, sender: 2, bullet: bullet, life: 300);
        battle.Run(200);
        if (pulls) Assert.InRange(Distance(battle), 80, 200);   // up to the sender's body
        else Assert.Equal(place, battle.PlaceOf(battle.Player(0)));
        battle.Run(200);
        Assert.Equal(0, Get(battle, Attr.cantRotate));
    }

    /// <summary>Nothing would ever let the player turn again.</summary>
    [Fact]
    public void Knock_back_without_a_buffer_changes_nothing()
    {
        using var battle = Arena.Open(null, (0, 0));
        Use(battle, new() { movePos_moveType = EffectDefine.movePos_MoveType.hitBackMove, movePos_speed = 1000, movePos_time = 200 });
        Assert.Single(battle.TakeErrors());
        Assert.Equal(0, Get(battle, Attr.cantRotate));
    }

    [Fact]
    public void Player_takes_the_place_of_its_last_bullet()
    {
        using var battle = Arena.Open(config => config.GetbulletConfig(SampleContent.ArrowBullet)!.canRecordPos = true, (0, 0));
        var bullet = battle.Fire(SampleContent.ArrowBullet);
        battle.Run(400);
        var blink = new EffectDefineSkill { movePos_moveType = EffectDefine.movePos_MoveType.bulletPos };
        for (var i = 0; i < 2; i++) Use(battle, blink);
        Assert.Equal("0,400", battle.PlaceOf(battle.Player(0)));
        Assert.False(Engine.ExistsSimObject(bullet));
    }

    /// <summary>Each jump must end its own buffer, or the second one leaves the player immune. That one has no aim, like a bot's, and goes the way the player faces.</summary>
    [Fact]
    public void Jumper_is_safe_only_until_it_lands()
    {
        using var battle = Arena.Open(null, (0, 0));
        var player = battle.Player(0);
        for (var jump = 1; jump <= 2; jump++)
        {
            Move(battle, new() { movePos_moveType = EffectDefine.movePos_MoveType.faceDirJumpMove, movePos_speed = 1000, movePos_time = 150 }, aim: jump == 1 ? new(500, 0, 0) : default, life: 100000);
            Assert.Equal([$"jumpMove {player},{150 * jump},0,0,1000,300"], battle.TakeSent(SimCustomID.jumpMove));
            Assert.Equal((1, 1, 1), (Get(battle, Attr.damageImmunity), Get(battle, Attr.cantCollideByBullet), Get(battle, Attr.cantRotate)));
            battle.Run(300);
            Assert.Equal((0, 0, 0), (Get(battle, Attr.damageImmunity), Get(battle, Attr.cantCollideByBullet), Get(battle, Attr.cantRotate)));
        }
    }

    /// <summary>A bot walks on as soon as it is there. Told of that walk first, the view showed it standing, and the leap afterwards.</summary>
    [Fact]
    public void The_view_hears_of_a_leap_before_its_landing()
    {
        using var battle = Arena.Open(null, (0, 0));
        List<int> told = [];
        Engine.RegEventCallback(LogicType.player, SimEventType.onLocation, (object? _, SimObjectEventArgs _) => told.Add(battle.TakeSent(SimCustomID.jumpMove).Length));
        Move(battle, new() { movePos_moveType = EffectDefine.movePos_MoveType.faceDirJumpMove, movePos_speed = 1000, movePos_time = 400 });
        Assert.Equal([1], told);
    }
}
