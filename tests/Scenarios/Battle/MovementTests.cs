/*
 * Throws heroes about beside walls and checks where they end, and checks that the lava reaches
 * nearly all ground. BattleRun plays a whole battle in its constructor and calls back after each
 * frame, and the tests do their work in that callback. In the wall test, each seventh frame judges
 * the tries begun seven frames before and begins new ones from random places. Judge collects
 * faults instead of failing at once, so one run shows many of them.
 */
using Skarn.BattleRunner;
using Skarn.Foundation;
using Skarn.Platform;
using Skarn.Sim;
using static Skarn.Sim.Rules;

namespace Skarn.Scenarios;

/// <summary>Heroes beside the walls and fences of the game's own maps: whatever moves them, they get on, and come to rest where they can stand.</summary>
public sealed class MovementTests : IDisposable
{
    const int Radius = 50;
    const int Players = 10;
    const int Frames = 2000;

    /// <summary>Frames from one try to the next.</summary>
    const int Pause = 7;

    /// <summary>
    /// Initializers run from top to bottom, so the data folder is set before the content below is
    /// created. Dispose goes the other way round.
    /// </summary>
    readonly string _folder = AppFolders.Data = Directory.CreateTempSubdirectory("skarn-").FullName;
    readonly GameContent _content = new();
    /// <summary>
    /// A fixed seed repeats the same places and headings in each run, so a fault can be found
    /// again.
    /// </summary>
    readonly Random _random = new(1);
    readonly List<string> _faults = [];

    public void Dispose()
    {
        _content.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// Where and how a player was set off, kept until Judge compares it with where he is.
    /// </summary>
    sealed record Try(ObjectID Player, Point3 From, int Heading, string Kind);

    [Theory]
    [InlineData(BattleType.Vantri)]
    [InlineData(BattleType.VantriDouble)]
    [InlineData(BattleType.VantriEscape)]
    [InlineData(BattleType.VantriCamp)]
    public void Walls_hold_nobody_who_is_beside_them(BattleType type)
    {
        var battle = BotBattle.Create(type, Players, seed: 1, _content.Heroes, seconds: 1000);
        var groups = battle.groups;
        var writer = new FrameWriter();
        writer.Add(new BeginRecord { TotalFrame = 100000, Players = [.. Enumerable.Range(0, Players).Select(i => new BeginRecord.Entry(i % groups, $"player {i}", _content.Heroes[i]))] });
        // After the frame that begins the battle all frames are empty: no player gives orders, and
        // what moves the heroes comes from Begin and Judge.
        battle.SetFrames([writer.TakeFrame(), .. Enumerable.Repeat<byte[]>([], Frames)], "");

        List<Try> tries = [];
        var done = 0;
        _ = new BattleRun(_content, battle, digests: false, afterFrame: frame =>
        {
            // Takes away the timed ground events, the ones that the lava test reads, before they
            // can disturb a try.
            if (frame == 0) Config.SetBufferGroundConfig(null);
            // Done in each frame, also between tries, since the battle may bring new things at any
            // time.
            ClearScene();
            if (frame % Pause != 0) return;
            foreach (var one in tries) Judge(one);
            // Counted before the new tries begin, because Begin chooses the kind of move from this
            // number.
            done += tries.Count;
            tries = [.. Module<BattleManage>().mPlayerList.Select(player => Begin(player, done))];
        });

        // 2000 / 7 gives 285 rounds. The first has nothing to judge yet and the last tries may
        // stay open, so at least 283 rounds of 10 must be judged; a battle that stops early fails
        // here.
        Assert.InRange(done, Players * (Frames / Pause - 2), int.MaxValue);
        Assert.True(_faults.Count == 0, $"{_faults.Count} of {done}:\n{string.Join('\n', _faults.Take(20))}");
    }

    /// <summary>Only the ground counts.</summary>
    static void ClearScene()
    {
        foreach (var kind in (ReadOnlySpan<string>)[LogicType.bufferItem, LogicType.reGenerateItem, LogicType.skillItem, LogicType.obstacleItem, LogicType.heartBeatItem, LogicType.regionBuffItem, LogicType.campDropItem, LogicType.liveItem, LogicType.spawnHelper])
            foreach (var item in Engine.GetObjectsByLogicType(kind)?.ToArray() ?? []) Engine.DeststroySimObject(item);
        // Full health in each frame keeps the heroes alive, and without collisions they cannot
        // push each other aside.
        foreach (var player in Module<BattleManage>().mPlayerList) Engine.SetAttrs(player, (Attr.cantCollide, 1), (Attr.hp, Engine.GetInt(player, Attr.maxHp)), (Attr.score, 0), (Attr.propItem, 0));
    }

    /// <summary>
    /// Whether a circle of this radius fits at the place; the height plays no part.
    /// </summary>
    static bool CanStand(Point3 place, int radius = Radius) => Engine.sceneInfo.IsLocationValid(place.x, place.z, radius, out _);

    Try Begin(ObjectID player, int done)
    {
        var from = FindWall();
        // One of 24 headings, from 0 to 345 in steps of 15.
        var heading = 15 * _random.Next(24);
        Engine.GetCollide(player)!.position = from;
        Engine.StopAt(player, from, heading, clientImmediately: true, forceUpdate: true);
        Engine.RotateTarget(player, heading, 0);

        string[] kinds = ["dash", "push", "blink", "shot"];
        // All players of a round get the same kind, and the next round the next one: 0 done is
        // dash, 10 push, 20 blink, 30 shot, 40 dash again.
        var kind = kinds[done / Players % kinds.Length];
        switch (kind)
        {
            case "dash" or "push":
                Engine.RushTarget(player, from, Point3.Translate(from, heading, 300), 1200, -1, isHitBack: kind == "push");
                break;
            case "blink":
                // Least and greatest distance are equal, so the blink aims at 400 units; the
                // position given below only tells the direction.
                new EffectDefineSkill { effectType = EffectDefine.EffectType.movePos, movePos_moveType = EffectDefine.movePos_MoveType.selectPos, movePos_SelectPosMinDistance = 400, movePos_SelectPosMaxDistance = 400 }
                    .Excute(new(player, [new() { target = player, pos = Point3.Translate(Point3.Zero, heading, 100) }], 0, 0));
                break;
            case "shot":
                Module<BulletManager>().CreateBullet("LimeSlice", player, from, 0, 0);
                break;
        }
        return new(player, from, heading, kind);
    }

    /// <summary>A place as near to a wall as the player's screen lets him go.</summary>
    Point3 FindWall()
    {
        const int Margin = Radius + 2;
        var range = Engine.sceneInfo.sceneRange;
        while (true)
        {
            var place = new Point3(_random.Next(range.Left, range.Right), 0, _random.Next(range.Top, range.Bottom));
            // Room for 52 units but not for 104: a wall is near, though not yet touched.
            if (!CanStand(place, Margin) || CanStand(place, 2 * Margin)) continue;
            var (x, z) = (_random.Next(-1, 2), _random.Next(-1, 2));
            // Goes one unit at a time in a random direction, at most 52, as long as there is room.
            // A draw of 0 and 0 leaves the place as it is.
            for (var i = 0; i < Margin && CanStand(place + new Point3(x, 0, z), Margin); i++) place += new Point3(x, 0, z);
            return place with { y = Engine.sceneInfo.GetHeight(place.x, place.z) };
        }
    }

    void Judge(Try one)
    {
        if (one.Kind == "shot")
        {
            foreach (var bullet in Engine.GetObjectsByLogicType(LogicType.bullet)?.ToArray() ?? [])
            {
                // The others' bullets are left for their own tries.
                if (Engine.GetObject(bullet, Attr.source) != one.Player) continue;
                if (IsWalled(one.From, Engine.GetPosition(bullet))) Note("is behind a wall");
                Engine.DeststroySimObject(bullet);
            }
            return;
        }

        // A rush may still be going on after seven frames; it has to end before the place is
        // measured.
        Engine.StopRush(one.Player);
        var end = Engine.GetPosition(one.Player);
        var way = Point3.Distance2D(one.From, end);
        // The angle between heading and way, from 0 to 180 across the turn at 360: heading 345 and
        // way 15 give (-330 + 540) % 360 - 180 = 30.
        var turned = Math.Abs((Point3.GetAngle(end - one.From) - one.Heading + 540) % 360 - 180);
        if (!CanStand(end)) Note("cannot stand there");
        // Sliding along a wall may turn a hero by 90 degrees. The angle of a way of 5 units or
        // less tells nothing.
        if (turned > 95 && way > 5) Note("went backwards");
        // The longest move is the blink of 400, with 25 allowed on top.
        if (way > 425) Note("went too far");
        // Hardly moving is a fault only if the hero could have stood at each of 30 points, 10
        // units apart, on the 300 ahead of him.
        if (way < 50 && one.Kind != "blink" && Enumerable.Range(1, 30).All(step => CanStand(Point3.Translate(one.From, one.Heading, 10 * step)))) Note("got nowhere");

        // His screen knows only whole units.
        Point3 shown = new(end.x, end.y, end.z);
        // From here on the hero follows his player again. A step that begins where he is shown
        // must leave him exactly there.
        Engine.SetAttr(one.Player, Attr.ignoreClientMove, false);
        Module<OperationManage>().ExecuteOperation(one.Player, new SimOperationMove { angle = one.Heading, beginPos = shown });
        if (Engine.GetPosition(one.Player) != shown) Note($"was put aside to {Engine.GetPosition(one.Player)}");

        void Note(string fault) => _faults.Add($"{one.Kind} from {one.From} to {one.Heading}° ended at {Engine.GetPosition(one.Player)}: {fault}");
    }

    /// <summary>
    /// Goes back from the bullet to the shooter in steps of 10 and looks for ground higher than the
    /// bullet: 25 units are checked at 25, 15 and 5. No distance means no wall.
    /// </summary>
    static bool IsWalled(Point3 from, Point3 to)
    {
        for (var way = Point3.Distance2D(from, to); way > 0; way -= 10)
        {
            var place = Point3.Translate2D(from, to, way);
            if (Engine.sceneInfo.GetHeight(place.x, place.z) > to.y) return true;
        }
        return false;
    }

    /// <summary>The lava comes everywhere but to the last place: there is no corner in which to win by waiting.</summary>
    [Fact]
    public void Lava_leaves_no_hiding_place()
    {
        var battle = BotBattle.Create(BattleType.VantriEscape, Players, seed: 1, _content.Heroes, seconds: 1);
        List<Point> safe = [];
        _ = new BattleRun(_content, battle, digests: false, afterFrame: frame =>
        {
            // Nothing has to be played: the whole plan of the lava is there after the first frame.
            if (frame != 0) return;
            HashSet<Point> burning = [];
            foreach (var box in Config.GetBufferGroundConfig()!.timeCreateEvents.Values)
            {
                // Only the four edges of a box burn: one from (0, 0) to (3, 3) takes 12 of its 16
                // cells. The inner ones count only if the edge of another box meets them.
                for (var x = box.min.x; x <= box.max.x; x++) Burn((x, box.min.z), (x, box.max.z));
                for (var z = box.min.z; z <= box.max.z; z++) Burn((box.min.x, z), (box.max.x, z));
            }
            var range = Engine.sceneInfo.sceneRange;
            // One sample for every 100 units, the size by which Burn multiplies the cells of the
            // boxes.
            for (var x = range.Left; x < range.Right; x += 100)
            {
                for (var z = range.Top; z < range.Bottom; z += 100)
                    if (Engine.sceneInfo.IsLocationValid(x, z, 0, out _) && Engine.GetGrid(x, z, out var grid) && !burning.Contains(grid) && !safe.Contains(grid)) safe.Add(grid);
            }

            void Burn(params ReadOnlySpan<(int x, int z)> places)
            {
                // Ground that the lava cannot take stays out of the set, and so counts as safe if
                // a hero can stand there.
                foreach (var (x, z) in places)
                    if (SceneRegionManage.CanTakeGround(Engine.sceneInfo, 100 * x, 100 * z) && Engine.GetGrid(100 * x, 100 * z, out var grid)) burning.Add(grid);
            }
        });
        Assert.InRange(safe.Count, 0, 1);
    }
}
