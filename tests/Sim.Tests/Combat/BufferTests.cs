namespace Skarn.Sim.Tests;

public sealed class BufferTests
{
    const SimBufferConfig.BufferTag None = 0;

    /// <summary>A battle that knows these buffers by the letters "A", "B" and so on. Those without a life of their own last 10 s.</summary>
    static TestBattle Battle(params SimBufferConfig[] buffers) => new(content: config =>
    {
        for (var i = 0; i < buffers.Length; i++)
        {
            if (buffers[i].life == 0) buffers[i].life = 10000;
            config.AddBufferConfig(((char)('A' + i)).ToString(), buffers[i]);
        }
    });

    /// <summary>Says in the view what happens to its buffer.</summary>
    static EffectDefineBuff Tells(TriggerEvent trigger, string text) => On(trigger, new() { effectType = EffectDefine.EffectType.custom, custom_data = text });

    static EffectDefineBuff Gives(TriggerEvent trigger, string buffer) => On(trigger, new() { handleBuff_buffID = buffer, effectType = EffectDefine.EffectType.handleBuff });

    static EffectDefineBuff On(TriggerEvent trigger, EffectDefineBuff effect)
    {
        effect.onEventCondition = new() { tryTriggerEvent = trigger };
        return effect;
    }

    static int Give(ObjectID target, ObjectID sender, string buffer, int amount = 1) => BufferManage.Instance.AddBuffer(target, sender, buffer, amount);

    /// <summary>The buffers that are on, each with its stacks.</summary>
    static string On(TestBattle battle, ObjectID holder) => string.Join(' ',
        from row in battle.Rows(holder, Rec.bufferRec)
        let cells = row.Split(',')
        where cells[0] != SampleContent.FloorRight && cells[6] == "False"
        select cells[0] + cells[3]);

    [Fact]
    public void Stacks_grow_to_the_maximum_and_renew_the_life()
    {
        using var battle = Battle(new SimBufferConfig
        {
            life = 1000,
            maxAmount = 3,
            effects = [On(TriggerEvent.BuffStart, new() { effectType = EffectDefine.EffectType.propChange, propChange_defines = [new() { propType = EffectDefine.PropType.BeDamageMul, propChangeType = EffectDefine.PropChangeType.AddValue, value = 10 }] })],
        });
        var (player, sender) = (battle.Player(0), battle.Player(2));

        var seen = new List<string>();
        foreach (var amount in new[] { 0, 1, 5, 1 })
        {
            seen.Add($"{Give(player, sender, "A", amount) >= 0} {On(battle, player)} {Engine.GetInt(player, Attr.beDamageMul)}");
            battle.Run(800);
        }
        Assert.Equal(["True A1 10", "False A2 20", "False A3 30", "False A3 30"], seen);

        battle.Run(150);
        Assert.Equal("A3", On(battle, player));
        battle.Run();
        Assert.Equal(("", 0), (On(battle, player), Engine.GetInt(player, Attr.beDamageMul)));
    }

    [Theory]
    [InlineData(false, "A2")]
    [InlineData(true, "A1 A1")]
    public void Senders_share_a_buffer_or_have_their_own(bool ownOnes, string on)
    {
        using var battle = Battle(new SimBufferConfig { maxAmount = 2, bNeedSameSender = ownOnes });
        var player = battle.Player(0);
        Give(player, battle.Player(1), "A");
        Give(player, battle.Player(2), "A");
        Assert.Equal(on, On(battle, player));
    }

    /// <summary>A is on the player when B, of the same category and of level 3, comes from the same sender or another.</summary>
    [Theory]
    [InlineData(0, 3, "B", "B")]
    [InlineData(0, 4, "A", "A")]
    [InlineData(1, 4, "B", "B")]
    [InlineData(2, 0, "A", "A")]
    [InlineData(3, 4, "B", "AB")]
    [InlineData(4, 3, "B", "AB")]
    [InlineData(4, 4, "A", "AB")]
    [InlineData(9, 0, "AB", "AB")]
    public void Buffers_of_one_category_replace_each_other(int type, int level, string ofSameSender, string ofAnother)
    {
        foreach (var (other, expected) in new[] { (1, ofSameSender), (2, ofAnother) })
        {
            using var battle = Battle(new() { replaceCategory = 1, replaceType = type, replaceLevel = level }, new() { replaceCategory = 1, replaceLevel = 3 }, new());
            var player = battle.Player(0);
            Give(player, battle.Player(1), "A");
            Give(player, battle.Player(other), "B");
            Give(player, battle.Player(other), "C");
            Assert.Equal(expected + "C", On(battle, player).Replace("1", "").Replace(" ", ""));
        }
    }

    [Fact]
    public void Tags_bar_and_end_buffers()
    {
        var stun = SimBufferConfig.TagMask(SimBufferConfig.BufferTag.stun);
        var slow = SimBufferConfig.TagMask(SimBufferConfig.BufferTag.slow);
        using var battle = Battle(new() { immunityTagData = stun }, new() { buffTagData = stun | slow }, new() { buffTagData = slow }, new());
        var player = battle.Player(0);

        foreach (var buffer in new[] { "A", "B", "C", "D" }) Give(player, player, buffer);
        Assert.Equal("A1 C1 D1", On(battle, player));

        BufferManage.Instance.RemoveBuffer(player, "A");
        Give(player, player, "B");
        BufferManage.Instance.RemoveBufferWithTag(player, None);
        Assert.Equal("C1 D1 B1", On(battle, player));
        BufferManage.Instance.RemoveBufferWithTag(player, slow);
        Assert.Equal("D1", On(battle, player));
    }

    [Fact]
    public void Sender_moves_its_only_buffer_to_the_new_target()
    {
        using var battle = Battle(new SimBufferConfig { bSameSenderOnlyOne = true });
        var (sender, first, second) = (battle.Player(0), battle.Player(1), battle.Player(2));
        Give(first, sender, "A");
        Give(first, second, "A");
        Give(second, sender, "A");
        Assert.Equal(("", "A1"), (On(battle, first), On(battle, second)));
    }

    /// <summary>The events of a buffer of 3 s from its start to its end, or to its removal after 1.5 s.</summary>
    [Theory]
    [InlineData(false, "0 start, 1000 update, 2000 update, 3000 end")]
    [InlineData(true, "0 start, 1000 update, 1500 end")]
    public void Buffer_runs_its_effects_in_time(bool removed, string events)
    {
        using var battle = Battle(new SimBufferConfig
        {
            effectType = SimBufferConfig.EffectType.FixedTime,
            effectTypePara = 1000,
            life = 3000,
            effects = [Tells(TriggerEvent.BuffStart, "start"), Tells(TriggerEvent.BuffUpdate, "update"), Tells(TriggerEvent.BuffEnd, "end")],
        });
        battle.TakeSent();
        var player = battle.Player(0);
        var uid = Give(player, player, "A");

        var seen = new List<string>();
        for (var time = 0; time <= 4000; time += 50)
        {
            if (removed && time == 1500) BufferManage.Instance.RemoveBuffer(player, uid);
            seen.AddRange(battle.TakeSent(SimCustomID.customInfo).Select(line => $"{time} {line.Split(' ')[1]}"));
            battle.Run();
        }
        Assert.Equal(events, string.Join(", ", seen));
        Assert.DoesNotContain(battle.Rows(player, Rec.bufferRec), row => row.StartsWith('A'));
    }

    /// <summary>Also where its own start has ended it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Buffer_reacts_to_events_only_while_it_is_on(bool endsItself)
    {
        using var battle = Battle(new SimBufferConfig { effects = [Tells(TriggerEvent.OwnerRelive, "relive")] });
        if (endsItself)
        {
            var config = Config.GetBufferConfig("A")!;
            config.effects = [.. config.effects, On(TriggerEvent.BuffStart, new() { effectType = EffectDefine.EffectType.handleBuff, handleBuff_opType = EffectDefine.handleBuff_OpType.remove, handleBuff_buffID = "A" })];
        }
        var player = battle.Player(2);
        var uid = Give(player, player, "A");
        battle.TakeSent();

        Engine.CommandToObject(SimCommand.relive.Create(player));
        Assert.Empty(battle.TakeSent(SimCustomID.customInfo));
        battle.Run();
        Assert.Equal(endsItself ? 0 : 1, battle.TakeSent(SimCustomID.customInfo).Length);

        BufferManage.Instance.RemoveBuffer(player, uid);
        Engine.CommandToObject(SimCommand.relive.Create(player));
        battle.Run();
        Assert.Empty(battle.TakeSent(SimCustomID.customInfo));
    }

    /// <summary>Content can tie buffers into a knot: two that give each other, and one that renews itself without ever lasting.</summary>
    [Theory]
    [InlineData(TriggerEvent.BuffStart, 1000)]
    [InlineData(TriggerEvent.BuffEnd, -1)]
    public void Buffers_that_give_each_other_without_end_do_not_hold_the_battle(TriggerEvent trigger, int life)
    {
        using var battle = Battle(new() { life = life, effects = [Gives(trigger, "B")] }, new() { life = life, effects = [Gives(trigger, "A")] });
        battle.TakeErrors();

        Give(battle.Player(0), battle.Player(0), "A");
        battle.Run(100);

        Assert.Equal(["error more than 400 buffers in one frame"], battle.TakeErrors().Select(line => line.Split(':')[0]).Distinct());
    }

    [Fact]
    public void Hud_shows_the_last_buffer_that_asks_for_it()
    {
        using var battle = Battle(new() { bHudStillTime = true }, new());
        var player = battle.Player(0);
        var shown = Give(player, player, "A");
        Give(player, player, "B");
        Assert.Equal(shown, Engine.GetInt(player, Attr.bHudStillBuffName));
        BufferManage.Instance.RemoveAllBuffer(player);
        Assert.Equal(-1, Engine.GetInt(player, Attr.bHudStillBuffName));
    }

    /// <summary>A killed NPC takes back what its buffers did to others.</summary>
    [Fact]
    public void Destroyed_npc_ends_its_buffers()
    {
        using var battle = Battle(new SimBufferConfig { effects = [Tells(TriggerEvent.BuffEnd, "end")] });
        var npc = Engine.CreateSimObject(LogicType.liveItem, 0, 0, 0, 0, SimCollideFactory.get(SimCollideType.capsule), forceCreatePos: true);
        Give(npc, battle.Player(0), "A");
        battle.TakeSent();
        Engine.DeststroySimObject(npc);
        Assert.Equal(["customInfo end"], battle.TakeSent(SimCustomID.customInfo));
    }

    /// <summary>Its end kills the holder, which is gone before the rest of the buffer has ended.</summary>
    [Fact]
    public void Buffer_that_kills_its_holder_ends_to_the_end()
    {
        using var battle = Battle(new SimBufferConfig
        {
            life = 100,
            effects =
            [
                On(TriggerEvent.BuffEnd, new() { damage_damages = [new() { damageRelation = RelationType.All, valueFixed = 1_000_000 }] }),
                On(TriggerEvent.BuffStart, new() { effectType = EffectDefine.EffectType.propChange, effectTarget = EffectDefine.ChooseTarget.source, propChange_defines = [new() { propType = EffectDefine.PropType.Invisible }] }),
            ],
        });
        var (sender, npc) = (battle.Player(0), battle.Spawn(SampleContent.Wolf, 0, 0));
        Give(npc, sender, "A");
        Assert.Equal(1, Engine.GetInt(sender, Attr.invisible));
        battle.TakeErrors();

        battle.Run(150);

        Assert.False(Engine.ExistsSimObject(npc));
        Assert.Equal(0, Engine.GetInt(sender, Attr.invisible));
        Assert.Empty(battle.TakeErrors());
    }

    [Fact]
    public void Missing_pieces_refuse_the_buffer()
    {
        using var battle = Battle();
        var player = battle.Player(0);
        battle.TakeErrors();
        Assert.Equal([-1, -1, -1], new[] { Give(new(5, 99), player, "A"), Give(player, new(5, 99), "A"), Give(player, player, "none") });
        Assert.Equal(["error AddBuffer target is null!", "error AddBuffer sender is null!", "error BUFFER 配置错误！找不到buff！！: none"], battle.TakeErrors());
    }
}
