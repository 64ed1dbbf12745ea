/*
 * Compares the client's mirror of a battle with the engine that computes it. The engine sends
 * messages, SimClient builds its objects from them in Update, and SimClientManager keeps the
 * players that the view shows. One test takes a BattleRoom through normal play, a catch-up and the
 * return from it, with AssertMirrorIsTrue at each stage. The other feeds messages to a mirror of
 * its own by hand and looks at what its handlers and its log receive.
 */
using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Client.Tests;

public sealed class MirrorTests : IDisposable
{
    /// <summary>What only its owner's machine sees of a player.</summary>
    static readonly HashSet<string> Private =
    [
        Attr.reliveTime, Attr.ignoreClientMove, Attr.sp, Attr.maxSp, Attr.speed, Attr.multiKillHb, Attr.cantMove, Attr.cantUseSkill, Attr.cantRotate,
        Rec.cooldownRec, Rec.skillRec, Rec.skillCountRec,
    ];

    readonly TestClient _client = new();
    readonly BattleRoom _room;
    readonly List<string> _heard = [];

    public MirrorTests() => _room = new(_client);

    public void Dispose() => _room.Dispose();

    static ISimEngine Engine => ISimEngine.Instance!;
    static SimClient Mirror => SimClient.Instance!;
    static SimClientManager Scene => SimClientManager.Instance!;

    [Fact]
    public void Players_see_the_battle_as_it_is_also_after_a_catch_up()
    {
        _room.Open(BattleState.waitStart, BattleType.VantriCamp);
        _room.SendFrames(BattleRoom.Begin());
        _room.CatchUp();
        // Sent singly, so that the mirror is in its running state before the catch-up.
        _room.Play(150);
        Assert.Equal(SimClientState.running, Mirror.simClientState);
        AssertMirrorIsTrue();
        var hits = 0;
        // Registered once, before the catch-up: no call may come during it, but calls must come
        // again afterwards.
        foreach (var player in Scene.clientPlayerList) SimClientNetManager.Instance.AddAttrCallback(player, Attr.hp, _ => hits++);

        // So many frames waiting at once put the mirror into pause. Its objects are still kept up
        // to date, while the player list of the scene is empty.
        _room.SendEmptyFramesAtOnce(250);
        _room.CatchUp();

        Assert.Equal(SimClientState.pause, Mirror.simClientState);
        AssertMirrorIsTrue();
        Assert.Equal((true, 0, 0), (SimClientNetManager.Instance.continueServer, hits, Scene.clientPlayerList.Count));

        Scene.onResume += () => _heard.Add("resume");
        Scene.sceneCreate += _ => _heard.Add("scene");
        Scene.playerCreate += player => _heard.Add(player == Mirror.mainPlayer ? "me" : "other");
        // With single frames again the mirror resumes, and the scene and players are created anew,
        // the own player first.
        _room.Play(60);

        Assert.Equal(["resume", "scene", "me"], _heard.Take(3));
        Assert.True(hits > 0);
        // In this mode four players form two pairs, so one of the others is a friend.
        Assert.Equal((4, 1), (Scene.clientPlayerList.Count, Scene.clientFriendList.Count));
        AssertMirrorIsTrue();
    }

    [Fact]
    public void A_broken_message_costs_only_itself()
    {
        var log = new BattleLog();
        SimClient.Create();
        Mirror.logger = log;
        foreach (var told in (SimClient.EventType[])[SimClient.EventType.OnBegin, SimClient.EventType.OnPause, SimClient.EventType.OnResume])
            Mirror.RegEventCallback(told, new SimClient.EventHandle(_ => _heard.Add($"{told}")));
        // Registered behind the handler that notes OnBegin: the exception is logged, and what was
        // noted stays.
        Mirror.RegEventCallback(SimClient.EventType.OnBegin, new SimClient.EventHandle(_ => throw new("broken handler")));
        // A handler of the wrong delegate type is refused when it is registered, not when the
        // event comes.
        Assert.Throws<InvalidCastException>(() => Mirror.RegEventCallback(SimClient.EventType.OnAddObject, new SimClient.EventHandle(_ => { })));

        // One byte is too short for this message, so Update throws; the messages behind it must
        // still be handled.
        Mirror.Input(SimMessageType.objectAttr, [1], 0, 1);
        Mirror.Input(SimMessageType.begin, null, 0, 0);
        // Two little-endian numbers, 3 and 4, which the log shows as obj.3-4.
        Mirror.Input(SimMessageType.removeObject, [3, 0, 0, 0, 4, 0, 0, 0], 0, 8);
        Assert.Throws<InvalidDataException>(Mirror.Update);
        Mirror.Input(SimMessageType.pause, null, 0, 0);
        // The second pause finds the mirror no longer running, so it is logged and raises no
        // event.
        Mirror.Input(SimMessageType.pause, null, 0, 0);
        Mirror.Input(SimMessageType.resume, null, 0, 0);
        Mirror.Update();

        Assert.Equal(["OnBegin", "OnPause", "OnResume"], _heard);
        // An exception is logged with its stack trace, so the first line alone is compared.
        Assert.Equal(["System.Exception: broken handler", "RecvRemoveObject, not found obj.3-4", "Pause failed, state not in running"], log.Errors.Select(error => error.Split('\n')[0].TrimEnd()));
    }

    static void AssertMirrorIsTrue()
    {
        var mirrored = Mirror.clientObjFactory.ClientObjects.OfType<ClientObject>().ToList();
        // Both sides are sorted by Ident, as their own orders may differ. Helpers exist in the
        // engine but not in the mirror.
        Assert.Equal(
            Engine.GetObjects().Where(id => Engine.GetSimObjectType(id) != SimObjectType.helper).Order(Comparer<ObjectID>.Create((a, b) => a.Ident.CompareTo(b.Ident))),
            mirrored.Select(obj => obj.simObjId).OrderBy(id => id.Ident));
        foreach (var obj in mirrored)
        {
            var id = obj.simObjId;
            foreach (var attribute in obj.attributes.Values)
            {
                // The id and name are part of both texts, so that a failure says which value is
                // wrong.
                if (IsSeen(obj, attribute.name)) Assert.Equal($"{id} {attribute.name}:{Engine.QueryAttr(id, attribute.name)}", $"{id} {attribute}");
            }
            foreach (var record in obj.records.Values)
            {
                if (!IsSeen(obj, record.name)) continue;
                // Comparing lists of rows also finds a row too many or too few.
                Assert.Equal(
                    Enumerable.Range(0, Engine.GetRecordRows(id, record.name)).Select(row => Engine.QueryRecordRowValues(id, record.name, row)!.ToString()),
                    Enumerable.Range(0, record.rows).Select(row => record.GetRowValues(row)!.ToString()));
            }
            // Places are whole units on the way to the mirror.
            Assert.InRange(Point3.Distance2D(PositionOf(obj), Engine.GetPosition(id)), 0, 2);
        }
    }

    static bool IsSeen(ClientObject obj, string name) => obj == Mirror.mainPlayer || !Private.Contains(name);

    /// <summary>Where the view would show it now.</summary>
    static Point3 PositionOf(ClientObject obj)
    {
        var motion = obj.motionInfo;
        if (motion.moveType == MoveType.stop) return obj.position;
        // The speed is per 1000 ticks: at 300 a move begun 500 ticks ago has covered 150.
        var passed = motion.moveSpeed * (Engine.tick - motion.beginMoveTick) / 1000;
        // The mirror may not have heard of the stop yet, so the place never goes beyond the
        // target.
        return passed >= Point3.Distance2D(motion.beginPosition, motion.targetPosition)
            ? motion.targetPosition
            : Point3.Translate2D(motion.beginPosition, motion.targetPosition, passed);
    }
}
