using Skarn.Net;

namespace Skarn.Client;

/// <summary>The battle room as the server keeps it. Every question looks at the room afresh.</summary>
// Not built yet: players choose heroes, see each other load, and look at past battles.
public sealed class NetBattleInfo
{
    const string RoomClass = "room";

    static NetBattleInfo() => Application.Ended += static () => Instance = null!;

    readonly BattleRoomInfo mBattleRoomInfo = new();

    public delegate void BattleStateChangedEvent(BattleState oldState, BattleState newState);

    /// <summary>Times are seconds, but for the frame's.</summary>
    public sealed class BattleRoomInfo
    {
        public string battleType = "";
        public string res = "";
        public int groups;
        public int groupPlayers;
        public int battleTime;
        public int minTime;

        /// <summary>Milliseconds.</summary>
        public int frameTime;
        public bool canLeaveEarly;
        public int selectHeroTime;
        public int selectSkinTime;
        public int maxLoadingTime;
        public int randSeed;
    }

    /// <summary>The lobby connection makes the one service.</summary>
    public NetBattleInfo()
    {
        Instance = this;
        NetClient.Receiver.OnAddGameObj += OnAddNetGameObj;
    }

    public static NetBattleInfo Instance { get; private set; } = null!;

    static NetClient NetClient => NetManager.Instance.netClient;
    static QxObject? Room => NetClient.Receiver.GetGameObjByClassType(RoomClass);

    public event BattleStateChangedEvent? onBattleStateChanged;

    public BattleState battleState => ToState(Room?.QueryAttr("battleState") ?? VarData.Null);

    /// <summary>As JSON; empty while there is none.</summary>
    public string battleResult => (string)(Room?.QueryAttr("battleResult") ?? VarData.Null);

    /// <summary>None without a room. The one record is filled again with each reading: copy what you keep.</summary>
    public BattleRoomInfo? battleRoomInfo
    {
        get
        {
            if (Room is not { } room) return null;
            var info = mBattleRoomInfo;
            info.battleType = (string)room.QueryAttr("battleType");
            info.res = (string)room.QueryAttr("res");
            info.groups = (int)room.QueryAttr("groups");
            info.groupPlayers = (int)room.QueryAttr("groupPlayers");
            info.battleTime = (int)room.QueryAttr("battleTime");
            info.minTime = (int)room.QueryAttr("lessEndTime");
            info.frameTime = (int)room.QueryAttr("frameTime");
            info.canLeaveEarly = (bool)room.QueryAttr("canLeaveEarly");
            info.selectHeroTime = (int)room.QueryAttr("selectHeroTime");
            info.selectSkinTime = (int)room.QueryAttr("selectSkinTime");
            info.maxLoadingTime = (int)room.QueryAttr("maxLoadingTime");
            info.randSeed = (int)room.QueryAttr("randSeed");
            return info;
        }
    }

    void OnAddNetGameObj(object? sender, EventGameObjArgs e)
    {
        if (e.classType == RoomClass) NetClient.Receiver.GetGameObj(e.uid)!.AddAttrCallback("battleState", BattleStateCallback);
    }

    void BattleStateCallback(AttrCallbackPara para) => onBattleStateChanged?.Invoke(ToState(para.oldValue), ToState(para.newValue));

    static BattleState ToState(VarData value) => (BattleState)(byte)value;

    /// <summary>Tells the room whether this client is ready to play: its scene is there, and it is not behind.</summary>
    public void SendFinish(bool finish)
    {
        Logger.Debug("NetBattleInfo.SendFinish:" + finish);
        NetClient.Sender.loadFinish(finish);
    }
}
