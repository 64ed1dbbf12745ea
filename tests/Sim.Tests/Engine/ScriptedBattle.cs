/*
 * Fills an engine with players, bullets and items and lets timers and events drive them for a
 * given number of frames. Play builds a TestEngine, and the constructor only registers handlers;
 * OnStart then creates the objects, the HB methods act on timers, and the event handlers answer
 * collisions, pick-ups and finished moves. Random choices go through the seeded engine. An added
 * draw, object or call therefore shifts what follows it, and with it the digests and messages that
 * tests compare.
 */
namespace Skarn.Sim.Tests;

/// <summary>
/// A battle that plays itself: players walk, dash, turn and shoot on timers, bullets hit, items are picked up and come back. Chance decides all of it.
/// </summary>
sealed class ScriptedBattle
{
    readonly ISimEngine _engine;
    readonly int _seed;
    readonly int _frames;
    /// <summary>
    /// Set in OnStart. The scene carries the timer that brings items back, because a picked-up item
    /// is itself destroyed.
    /// </summary>
    ObjectID _scene;

    ScriptedBattle(ISimEngine engine, int seed, int frames)
    {
        _engine = engine;
        _seed = seed;
        _frames = frames;
        // OnStart needs the prototypes, which TestEngine adds in an onStart handler registered
        // before this one.
        engine.RegEventCallback("engine", SimEventType.onStart, OnStart);
        engine.RegEventCallback("engine", SimEventType.onFrame, OnFrame);
        engine.RegEventCallback("player", SimEventType.onCheckCollide, OnPlayerTouches);
        engine.RegEventCallback("player", SimEventType.onMoveDistanceThresholdValue, OnFarWalk);
        engine.RegEventCallback("bullet", SimEventType.onCollide, OnHit);
        engine.RegEventCallback("bullet", SimEventType.onMoved, OnBulletEnds);
        engine.RegEventCallback("item", SimEventType.onSpring, OnPickUp);
        engine.RegEventCallback("bufferItem", SimEventType.onSpring, OnEnterRegion);
        engine.RegEventCallback("bufferItem", SimEventType.onLeaveSpring, OnLeaveRegion);
    }

    /// <summary>The digest of each frame, and what the mirror was told.</summary>
    public static (string Digests, List<(SimMessageType Type, string Bytes)> Messages) Play(int seed, int frames)
    {
        using var battle = new TestEngine(engine =>
        {
            engine.genFrameMd5s = true;
            // The registered handlers keep the instance alive, so no variable has to.
            _ = new ScriptedBattle(engine, seed, frames);
        });
        battle.Run(frames);
        Assert.Empty(battle.TakeErrors());
        // The list is returned itself, not a copy, so messages that arrive while the engine is
        // being disposed still reach the caller.
        return (battle.Engine.QueryInfo(SimEngineInfoType.allFrameMd5, ""), battle.Messages);
    }

    void OnStart(object? sender, StartEventArgs args)
    {
        // Must come before AddItem, which already draws random places.
        _engine.SetSeed(_seed);
        _scene = _engine.CreateSimObject("scene");
        _engine.AddObstacleCircle("rock", new Point3(600, 0, 600), (Fix64)150);
        // Open runs before the other players exist, so its messages are the first of their kind
        // and its item is the third object.
        Open(_engine.CreateMainPlayer(0, 0, 0, 90, Body(50), AddPlayer));
        // Nine more players on a slanting line, from x -550, z -400 to x 650, z 400.
        for (var i = 1; i < 10; i++) _engine.CreateSimObject("player", i * 150 - 700, 0, i * 100 - 500, 0, Body(50), false, AddPlayer);
        for (var i = 0; i < 5; i++) _engine.CreateSimObject("npc", i * 300 - 600, 0, 400, 0, Body(60), false);
        for (var i = 0; i < 8; i++) AddItem();
        _engine.SetBeSpring(_engine.CreateSimObject("bufferItem", 0, 0, -300, 0, Body(200), true), true);
    }

    /// <summary>One message of each kind with values that a reader can follow.</summary>
    void Open(ObjectID player)
    {
        Point3 here = new(100, 0, 0), there = new(100, 0, -600);
        _engine.StartBattle();
        _engine.StepBattle(3, "");
        _engine.StopAt(player, here, 90, true);
        _engine.StopRotate(player, 45);
        // The heading is 45 after StopRotate, so 300 lies 255 ahead but only 105 back; the turn
        // goes back and its message carries speed -360.
        _engine.RotateTarget(player, 300, 360, true);
        _engine.MoveTarget(player, here, there, 300);
        _engine.StopMove(player);
        _engine.RushTarget(player, here, there, 1200, 0);
        _engine.FlyTarget(player, here, there, 900);
        // Puts the player back in a known place, so that the flight above does not run on into the
        // battle.
        _engine.StopAt(player, here, 90, true);
        _engine.SetAttr(player, "hp", 90);
        _engine.AddRecordRowValues(player, "skills", -1, Skill(7, "jump"));
        _engine.SetRecordRowValues(player, "skills", 0, Skill(8, "é"));
        // A negative value shows the sign in the bytes: -1 is sent as FFFFFFFF.
        _engine.SetRecordGrid(player, "skills", 0, 0, -1);
        _engine.RemoveRecordRow(player, "skills", 0);
        _engine.ClearRecord(player, "skills");
        _engine.Custom(SimCustomID.sendKillInfo, Skill(7, "jump"));
        _engine.DeststroySimObject(_engine.CreateSimObject("item"));
    }

    /// <summary>
    /// The order must match the columns of the skills record, Int32 and then String, or the engine
    /// refuses the row.
    /// </summary>
    static VarList Skill(int id, string name)
    {
        var row = new VarList();
        row.AddInt32(id);
        row.AddString(name);
        return row;
    }

    void OnFrame(object? sender, FrameEventArgs args)
    {
        // Frames count from 0, so the last of two frames is number 1.
        if (args.frame == _frames - 1) _engine.StopBattle("{}");
    }

    static ISimCollide Body(int radius)
    {
        var body = (SimCapsuleCollide)SimCollideFactory.get(SimCollideType.capsule);
        body.radius = radius;
        body.height = 150;
        return body;
    }

    bool AddPlayer(ObjectID player)
    {
        _engine.SetSpringer(player, true);
        _engine.SetMoveDistanceThresholdValue(player, 500);
        // The interval grows with Ident, 430 for an Ident of 1 and 460 for 2, so the players do
        // not all walk in the same frames.
        _engine.AddHeartBeat(player, HBWalk, 400 + (int)player.Ident * 30, VarList.Empty);
        _engine.AddHeartBeat(player, HBDash, 2300, VarList.Empty);
        _engine.AddHeartBeat(player, HBTurn, 900, VarList.Empty);
        _engine.AddHeartBeat(player, HBShoot, 700, VarList.Empty);
        // False would refuse the new player.
        return true;
    }

    void AddItem()
    {
        _engine.GetRandomLocation(0, 0, 0, 100, 1200, out var x, out var y, out var z);
        _engine.SetBeSpring(_engine.CreateSimObject("item", x, y, z, 0, Body(30), true), true, 100);
    }

    void HBWalk(ObjectID player, int sepTime, VarList paras)
    {
        // A dash runs to its end. Returning before the draw also means that the sequence of random
        // numbers depends on who is dashing.
        if (_engine.GetMoveType(player) == MoveType.rushTarget) return;
        if (_engine.Range(0, 4) == 0)
        {
            _engine.StopMove(player);
            return;
        }
        var from = _engine.GetPosition(player);
        _engine.GetRandomMoveTarget(from.x, from.y, from.z, 100, 900, out var x, out var y, out var z);
        _engine.MoveTarget(player, from, new(x, y, z), 300);
    }

    void HBDash(ObjectID player, int sepTime, VarList paras)
    {
        var from = _engine.GetPosition(player);
        _engine.RushTarget(player, from, Point3.Translate(from, _engine.Range(0, 360), 400), 1200, 0);
    }

    void HBTurn(ObjectID player, int sepTime, VarList paras) => _engine.RotateTarget(player, _engine.Range(0, 360), 360);

    void HBShoot(ObjectID player, int sepTime, VarList paras)
    {
        var angle = _engine.GetAngle(player);
        // The bullet starts 120 ahead, more than the radii of shooter and bullet together (50 +
        // 20), so it does not touch its shooter at birth.
        var from = Point3.Translate(_engine.GetPosition(player), angle, 120);
        var bullet = _engine.CreateSimObject("bullet", from.x, from.y, from.z, angle, Body(20), true);
        _engine.FlyTarget(bullet, _engine.GetPosition(bullet), Point3.Translate(from, angle, 900), 1500);
    }

    /// <summary>
    /// Items do not block a player; they are picked up through onSpring instead.
    /// </summary>
    void OnPlayerTouches(object? sender, SimObjectCheckCollideEventArgs args) =>
        args.result = _engine.GetSimObjectType(args.collideObject) != SimObjectType.item;

    void OnFarWalk(object? sender, SimObjectMoveDistanceThresholdValueEventArgs args) =>
        _engine.SetAttr(args.objId, "gold", (int)_engine.QueryAttr(args.objId, "gold") + args.times);

    void OnHit(object? sender, SimObjectCollideEventArgs args)
    {
        // Other hits return before the draw and use up no random number.
        if (_engine.GetSimObjectType(args.collideObject) is not (SimObjectType.player or SimObjectType.npc)) return;
        var hp = (int)_engine.QueryAttr(args.collideObject, "hp") - _engine.Range(5, 30);
        _engine.SetAttr(args.collideObject, "hp", hp);
        // At 0 or below the victim starts again elsewhere with 100. Both values are set: with hp
        // 10 and a draw of 25, first -15 and then 100.
        if (hp > 0) return;
        _engine.SetAttr(args.collideObject, "hp", 100);
        _engine.GetRandomLocation(0, 0, 0, 0, 1000, out var x, out var y, out var z);
        _engine.StopAt(args.collideObject, new(x, y, z), 0, true);
    }

    /// <summary>
    /// OnHit leaves the bullet flying, so it disappears only here, at the end of its path.
    /// </summary>
    void OnBulletEnds(object? sender, SimObjectMovedEventArgs args) => _engine.DeststroySimObject(args.objId);

    void OnPickUp(object? sender, SimObjectSpringEventArgs args)
    {
        _engine.AddRecordRowValues(args.objId, "skills", -1, Skill(_engine.tick, "found"));
        // The sixth row empties the record, so at most five remain after a pick-up.
        if (_engine.GetRecordRows(args.objId, "skills") > 5) _engine.ClearRecord(args.objId, "skills");
        _engine.DeststroySimObject(args.srcObject);
        // Runs once, so each item picked up is replaced by one new item.
        _engine.AddHeartCount(_scene, HBNewItem, 1000, 1, VarList.Empty);
    }

    void HBNewItem(ObjectID scene, int sepTime, VarList paras) => AddItem();

    /// <summary>
    /// The flag's index is the Ident of the region, and OnLeaveRegion clears the same one.
    /// </summary>
    void OnEnterRegion(object? sender, SimObjectSpringEventArgs args) => _engine.SetRecordFlag(args.objId, "flags", (int)args.srcObject.Ident);

    void OnLeaveRegion(object? sender, SimObjectSpringEventArgs args) => _engine.ClearRecordFlag(args.objId, "flags", (int)args.srcObject.Ident);
}
