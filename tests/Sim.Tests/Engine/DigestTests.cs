/*
 * Pins down the text in which the engine describes its state and the MD5 digests made from it.
 * Small battles are built on a TestEngine, changed step by step and read back through QueryInfo,
 * which gives one object, its timers, the whole state or the digests. Since digests are compared
 * between builds, names, order, blank lines and number formats in the expected texts are all part
 * of the contract.
 */
namespace Skarn.Sim.Tests;

public sealed class DigestTests : IDisposable
{
    readonly TestEngine _battle = new();

    ISimEngine Engine => _battle.Engine;

    public void Dispose() => _battle.Dispose();

    /// <summary>Digests of other builds are made of exactly this text.</summary>
    [Fact]
    public void Player_is_written_line_by_line()
    {
        var player = _battle.Add("player", 100, -200);
        Engine.SetBeSpring(player, true, 30);
        Engine.SetSpringer(player, true);
        Engine.AddRecordRowValues(player, "skills", -1, Skill());
        // The target is 500 away along z. Two frames make one step of 1.5, a speed of 30 a second
        // for 50 ms, which takes the collider from -200 to about -198.5; the long tail of digits
        // must match too.
        Engine.MoveTarget(player, Engine.GetPosition(player), new(100, 0, 300), 30);
        _battle.Run(2);

        Assert.Equal(
            """
            objId:0-1
            objType:player
            logicType:player
            movable:True
            visible:True
            isPlayer:True
            lifeTime:0
            inClient:True
            beSpring:True
            springRange:30
            grid:10,9
            collideTerrain:True
            collideCircle:True
            collide:
            	type:capsule
            	position:100,0,-198.49999999860301613807678223
            	angle:0
            	radius:50
            	center:100,125,-198
            	extends:50,125,50
            	height:150

            motionInfo
            rotateType:stop
            rotateSpeed:0
            targetAngle:0
            beginRotateTick:0
            beginRotateAngle:0
            rotateAngle:0
            moveType:moveTarget
            moveSpeed:30
            aSpeed:0
            targetPosition:100,0,300
            finalPosition:100,0,300
            beginPosition:100,0,-200
            beginMoveTick:0
            moveNormalX:0
            moveNormalZ:1
            moveLength:500

            springer:True
            totalMoveDistance:0
            AI:False
            attributes
            	hp:100
            	gold:0
            	cantCollide:0
            	rushAngle:0

            record
            	name:skills
            		0:7,jump

            	name:flags


            oldInSpringList
            inSpringList
            	0-1

            """, Engine.QueryInfo(SimEngineInfoType.currentFrameObjInfo, "0-1"));
    }

    /// <summary>
    /// A new row for the "skills" record, a number and a text in the order of its columns.
    /// </summary>
    static VarList Skill()
    {
        var row = new VarList();
        row.AddInt32(7);
        row.AddString("jump");
        return row;
    }

    [Fact]
    public void Timers_are_written_with_the_names_of_their_handlers()
    {
        var helper = Engine.CreateSimObject("helper");
        Engine.AddHeartCount(helper, HBIdle, 500, 3, Skill());

        // The handler appears by its method name, so renaming HBIdle changes this text and with it
        // the digests.
        const string timer = "\t removed:False\n\t id:0-1\n\t objId:0-1\n\t callback:HBIdle\n\t sepTime:500\n\t needTimes:3\n\t lastTick:0\n\t paras:7,jump\n\n";
        Assert.Equal(timer, Engine.QueryInfo(SimEngineInfoType.currentFrameObjHeartbeat, "0-1"));
        // The whole state lists the timer twice: once among all timers and once in the group of
        // its period.
        Assert.EndsWith($"HeartBeat:\n{timer}\nHeartBeatInfo:\n\t sepTime:500\n\t heartBeats:\n{timer}\n", Engine.QueryInfo(SimEngineInfoType.currentFrameAllInfo, ""));
    }

    /// <summary>
    /// Does nothing, as only its registration is looked at.
    /// </summary>
    static void HBIdle(ObjectID objId, int sepTime, VarList paras) { }

    [Fact]
    public void Every_change_of_state_changes_the_digest()
    {
        var player = _battle.Add("player");
        var digests = new List<string> { Digest() };
        // Takes a digest after the change, so entry n belongs to the state after the nth change
        // and entry 0 to the start.
        void Change(Action change)
        {
            change();
            digests.Add(Digest());
        }

        Change(() => Engine.SetAttr(player, "hp", 99));
        Change(() => Engine.AddRecordRowValues(player, "skills", -1, Skill()));
        Change(() => Engine.SetRecordGrid(player, "skills", 0, 0, 8));
        // Puts the 7 back that the line before turned into 8.
        Change(() => Engine.SetRecordRowValues(player, "skills", 0, Skill()));
        Change(() => Engine.AddRecordRowValues(player, "skills", -1, Skill()));
        Change(() => Engine.RemoveRecordRow(player, "skills", 0));
        Change(() => Engine.ClearRecord(player, "skills"));
        // Writes to the collider itself, not through an engine method; the digest must notice that
        // as well.
        Change(() => Engine.GetCollide(player)!.radius = 51);
        Change(() => Engine.AddHeartBeat(player, HBIdle, 500, VarList.Empty));
        Change(() => Engine.RotateTarget(player, 90, 10));

        // Only neighbours are compared, because states do come back: the row restored to 7 gives
        // the same record as when it was first added.
        for (var i = 1; i < digests.Count; i++) Assert.NotEqual(digests[i - 1], digests[i]);
        // After the hp change and after the clearing the contents are equal, so the digest must
        // depend on the state alone, not on the way there.
        Assert.Equal(digests[1], digests[7]);   // all rows are gone again

        string Digest() => Engine.QueryInfo(SimEngineInfoType.currentFrameMd5, "");
    }

    /// <summary>The log digests several frames at once. The state grows by one character a frame, so that it ends at every place of MD5's blocks.</summary>
    [Fact]
    public void Log_has_the_digest_of_every_frame()
    {
        var player = _battle.Add("player");
        var log = "";
        // Switched on before the first frame, or the log would lack its beginning.
        Engine.genFrameMd5s = true;
        for (var frame = 0; frame < 70; frame++)
        {
            // Seventy lengths are more than the 64 bytes of an MD5 block, so each position in a
            // block is met.
            Engine.SetAttr(player, "hp", new string('x', frame));
            _battle.Run(1);
            log += $"{frame}:{Engine.QueryInfo(SimEngineInfoType.currentFrameMd5, "")}\n";
            // Asking only now and then lets frames pile up in between, and asking must not disturb
            // what is logged later. The check after the loop covers the last few.
            if (frame % 11 == 0) Assert.Equal(log, Engine.QueryInfo(SimEngineInfoType.allFrameMd5, ""));
        }

        Assert.Equal(log, Engine.QueryInfo(SimEngineInfoType.allFrameMd5, ""));
    }

    /// <summary>
    /// MD5's well-known result for empty input: without objects and timers there must be nothing to
    /// digest, not even a heading.
    /// </summary>
    [Fact]
    public void Empty_battle_has_the_digest_of_no_text() =>
        Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", Engine.QueryInfo(SimEngineInfoType.currentFrameMd5, ""));
}
