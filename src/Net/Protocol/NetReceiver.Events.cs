namespace Skarn.Net;

public sealed partial class NetClient
{
    public enum ChatType : byte
    {
        whisper = 0,
        world = 1,
        team = 2,
        battleGroup = 3,
        battle = 4,
        count = 5,
        echo = 10,
    }

    public enum InfoType : byte
    {
        broadcast = 0,
        tips = 1,
        messageBox = 2,
    }

    public sealed partial class NetReceiver
    {
        public event EventHandler<EventIdleArgs>? OnIdle;
        public event EventHandler<EventFirstShakeArgs>? OnFirstShake;
        public event EventHandler<EventEntryGameArgs>? OnEntryGame;
        public event EventHandler<EventChatArgs>? OnChat;
        public event EventHandler<EventInfoArgs>? OnInfo;
        public event EventHandler<EventMenuArgs>? OnMenu;
        public event EventHandler<EventDialogArgs>? OnDialog;
        public event EventHandler<EventErrorArgs>? OnError;
        public event EventHandler<EventCustomArgs>? OnCustom;
        public event EventHandler<EventFrameArgs>? OnFrame;
        public event EventHandler<EventRpcResultArgs>? OnRpcResult;
        public event EventHandler<EventGameObjArgs>? OnAddGameObj;
        public event EventHandler<EventGameObjArgs>? OnRemoveGameObj;

        /// <summary>An error that the server reports, unlike <see cref="Net.EventErrorArgs"/>, which tells of the connection.</summary>
        public sealed record EventErrorArgs(int errorCode, string message);
    }
}

/// <summary>Times in days since 1899-12-30.</summary>
public sealed record EventIdleArgs(double sendTime, double serverTime, double recvTime);

public sealed record EventFirstShakeArgs(string needVersion);

public sealed record EventEntryGameArgs(string uid, bool newPlayer);

/// <summary>A line of chat; an offline one was sent while the receiver was away.</summary>
public sealed record EventChatArgs(
    NetClient.ChatType chatType, string chatContent, DateTime chatTime, bool offline, string srcUid, string srcName, int iconId, int level);

public sealed record EventInfoArgs(NetClient.InfoType type, string content, object[]? paras);

public sealed record EventMenuArgs(long serial, string photo, string title, string content, List<string> menus);

/// <summary>The list is released after the handlers, as with all lists of these events: copy what is kept.</summary>
public sealed record EventDialogArgs(long serial, string dialogType, VarList paras);

public sealed record EventCustomArgs(byte customId, VarList args);

public sealed record EventRpcResultArgs(long rpcSerial, VarList args);

public sealed record EventFrameArgs(int frame);

public sealed record EventGameObjArgs(string uid, string classType);
