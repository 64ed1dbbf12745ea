using System.Globalization;
using System.Text.RegularExpressions;
using Skarn.Net;

namespace Skarn.Client;

/// <summary>
/// Every line of chat since the login, and on which page it stands. This file takes lines in and gives them out; <c>Pages</c> keeps the pages
/// with their unread lines, <c>Events</c> hears of what changes them.
/// </summary>
public sealed partial class NetChatInfo
{
    const string VoiceMark = "@@";
    const int LongestVoice = 60;        // seconds
    const string NotSupported = "不支持的聊天信息";

    static NetChatInfo() => Application.Ended += static () => Instance = null!;

    readonly Dictionary<int, Item> mItems = [];
    int mLastId = -1;
    int mLastWhisperId = -1;

    public NetChatInfo()
    {
        Instance = this;
        Listen();
    }

    public static NetChatInfo Instance { get; private set; } = null!;

    /// <summary>How a face stands in the text that <see cref="GetChatItem"/> gives: as a picture, or by its name.</summary>
    public enum ChatFaceShowType { ChatFaceShowImage, ChatFaceShowString }

    /// <summary>Where the newest line is shown.</summary>
    public enum ChatInfoShowScene { lobby, team, battle }

    public delegate void AddShowItemEvent(int id);

    public event AddShowItemEvent? onAddShowItem;
    public event AddShowItemEvent? onAfterAddShowItem;

    /// <summary>A line of chat. The name of who wrote it is as he chose it: no text for a label yet.</summary>
    public sealed record Item
    {
        public required int id { get; init; }
        public required NetClient.ChatType chatType { get; init; }
        /// <summary>With whom the talk is: also for what the player himself has written.</summary>
        public required string ownerUid { get; init; }
        public required string _srcUid { get; init; }
        public required string srcName { get; init; }
        public int srcIconIndex { get; init; }
        public int srcLevel { get; init; }
        public int srcDan { get; init; }
        public required string content { get; init; }
        public bool readed { get; set; }
    }

    public int LastId => mLastId;

    public int LastWhisperChatId => mLastWhisperId;

    [GeneratedRegex("ChatExpression_([0-9]+)")]
    static partial Regex replaceRegx { get; }

    public void AddChatItem(
        NetClient.ChatType chatType, string content, DateTime time, bool offline, string ownerUid, string srcUid, string srcName, int iconIndex, int level)
    {
        var isVoice = content.StartsWith(VoiceMark, StringComparison.Ordinal);
        if ((isVoice ? VoiceText(content) : LineText(chatType, content)) is not { } text) return;
        if (offline) mHasOfflineOthers.Add(srcUid);
        var item = new Item
        {
            id = ++mLastId,
            chatType = chatType,
            ownerUid = ownerUid,
            _srcUid = srcUid,
            srcName = srcName,
            srcIconIndex = iconIndex,
            srcLevel = level,
            content = text,
        };
        mItems.Add(item.id, item);
        if (chatType == NetClient.ChatType.whisper) mLastWhisperId = item.id;
        AddShowChatItem(item);
    }

    /// <summary>None for what is no voice message.</summary>
    static string? VoiceText(string content)
    {
        if (content[VoiceMark.Length..].Split('|') is [_, var length]
            && float.TryParse(length, CultureInfo.InvariantCulture, out var seconds) && seconds is >= 0 and <= LongestVoice)
        {
            return string.Create(CultureInfo.InvariantCulture, $"<sprite name=\"chat_icon_voice\"><space=2em>{seconds:F1}s");
        }
        Logger.Error("NetChatInfo, no voice message: " + content);
        return null;
    }

    static string LineText(NetClient.ChatType chatType, string content)
    {
        var text = TextManager.Filter(ChatLine.Clean(content), '*');
        if (replaceRegx.Match(text) is { Success: true } face && ChatFace.IsKnown(face.Value)) return face.Value;
        // Players could write in the server's name, or over the whole window. What the server itself announces may have colours.
        return chatType == NetClient.ChatType.count ? text : TextManager.WithoutTags(text);
    }

    public void RemoveChatItem(int id) => mItems.Remove(id);

    /// <summary>A copy to show; none for a line that is gone.</summary>
    public Item? GetChatItem(int id, ChatFaceShowType chatFaceShowType)
    {
        if (!mItems.TryGetValue(id, out var item)) return null;
        return item with
        {
            content = chatFaceShowType switch
            {
                ChatFaceShowType.ChatFaceShowImage => replaceRegx.Replace(item.content, static face => ChatFace.IsKnown(face.Value) ? $"<br><br><sprite name={face.Value}>  <br><br>" : face.Value),
                ChatFaceShowType.ChatFaceShowString => replaceRegx.Replace(item.content, static face => TextManager.GetText(face.Value)),
                _ => item.content,
            },
        };
    }

    /// <summary>The newest line, for where only one is shown. The lobby leaves out what is said in teams.</summary>
    public Item? GetLastChatItem(ChatInfoShowScene chatInfoShowScene, ChatFaceShowType chatFaceShowType)
    {
        if (chatInfoShowScene != ChatInfoShowScene.lobby) return GetChatItem(mLastId, ChatFaceShowType.ChatFaceShowImage);
        for (var id = mLastId; id >= 0; id--)
        {
            if (mItems.TryGetValue(id, out var item) && item.chatType is not (NetClient.ChatType.team or NetClient.ChatType.battleGroup))
                return GetChatItem(id, chatFaceShowType);
        }
        return null;
    }

    public void SendChat(NetClient.ChatType chatType, string content, string otherUid) => NetManager.Instance.netClient.Sender.Chat(chatType, content, otherUid);
}
