using System.Runtime.CompilerServices;
using Skarn.Client;
using Skarn.Net;
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Scenarios;

/// <summary>A player who presses the keys that he is told to, at the end of a <see cref="Line"/>.</summary>
public sealed class KeyPlayer : ScriptedPlayer
{
    /// <summary>What lies about would change a hero, or stand in his way.</summary>
    static readonly string[] Things = [LogicType.liveItem, LogicType.bufferItem, LogicType.reGenerateItem, LogicType.skillItem, LogicType.obstacleItem];

    readonly string _hero;
    readonly TimeProvider _clock;
    readonly Func<INetHooker, LineEnd> _connect;
    readonly HashSet<Key> _held = [];
    LineEnd? _line;
    Track _track = new();

    /// <summary>The account is called like the hero.</summary>
    public KeyPlayer(string folder, string keysFile, string hero, string battleType, string web, TimeProvider clock, Func<byte[]?> receive, Action<byte[]> send)
        : base(folder, keysFile, hero, port: 0, "Udp", battleType, web) =>
        (_hero, _clock, _connect) = (hero, clock, hooker => new(hooker, clock, receive, send));

    static ISimEngine Engine => ISimEngine.Instance!;

    protected override int Hero => RoleConfigDatabase.roles.First(role => role.showName == _hero).roleIndex;

    protected override void Press(ClientObject player) { }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "clock")]
    static extern ref TimeProvider Clock(NetClient client);

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "createNet")]
    static extern ref Func<NetType, INetHooker, INet> CreateNet(NetClient client);

    public override void Step()
    {
        if (_line == null && NetManager.HasInstance())
        {
            Clock(NetManager.Instance.netClient) = _clock;
            CreateNet(NetManager.Instance.netClient) = (_, hooker) => _line = _connect(hooker);
        }
        _line?.ThreadUpdate();
        if (HasFrame) Compute();
        base.Step();
        if (IsPlaying && SimClient.Instance!.mainPlayer is { } me) _track.Add(VisualManager.GetGameObject(me.visualID)!.Position, me.simObjId);
    }

    static bool HasFrame => ISimEngine.Instance is { } engine && engine.GetThreadState() != SimEngineThreadState.none && engine.frameContainer.GetFrame(engine.frame + 1, out _, out _) != null;

    /// <summary>Afterwards the engine rests, so that the player sees all that has come, and no more.</summary>
    static void Compute()
    {
        Engine.Resume();
        SpinWait.SpinUntil(static () => !HasFrame);
        Engine.Pause();
        SpinWait.SpinUntil(static () => Engine.GetThreadState() != SimEngineThreadState.running);
        foreach (var thing in Things.SelectMany(static kind => Engine.GetObjectsByLogicType(kind)?.ToArray() ?? [])) Engine.DeststroySimObject(thing);
    }

    /// <summary>Puts a hero there, as good as new. This player's engine alone learns of it: tell all.</summary>
    public void Place(string hero, int x, int z)
    {
        var player = Engine.GetObjectsByLogicType(LogicType.player)!.First(player => (string)Engine.QueryAttr(player, Attr.uid) == hero);
        BufferManage.Instance.RemoveAllBuffer(player);
        Engine.ClearRecord(player, Rec.cooldownRec);
        Engine.SetAttr(player, Attr.hp, Engine.QueryAttr(player, Attr.maxHp));
        Engine.SetAttr(player, Attr.sp, Engine.QueryAttr(player, Attr.maxSp));
        Engine.StopAt(player, new(x, 0, z), angle: 90, clientImmediately: true, forceUpdate: true);
        _track = new();
    }

    /// <summary>Aims to the right of everybody, and says nothing but what he does.</summary>
    public void GetReady()
    {
        InputFeed.MouseMove(new(Screen.Width - 1, Screen.Height / 2f));
        NetManager.Instance.netClient.needPing = false;
    }

    /// <summary>The server would drop who says nothing for a minute.</summary>
    public void SayHello() => NetManager.Instance.netClient.Sender.Idle();

    /// <summary>These keys, and no others.</summary>
    public void Hold(string keys)
    {
        var held = keys.Select(static key => Enum.Parse<Key>($"{key}")).ToHashSet();
        foreach (var key in _held.Except(held)) InputFeed.KeyUp(key);
        foreach (var key in held.Except(_held)) InputFeed.KeyDown(key);
        _held.Clear();
        _held.UnionWith(held);
    }

    public bool HasHappened(string what) => _track.Happened.Contains(what);

    public string Faults => _track.Faults;

    /// <summary>Without a farewell, for which time would have to pass.</summary>
    public void Leave()
    {
        NetManager.Instance.netClient.Clear();
        End();
    }
}
