using Skarn.Net;

namespace Skarn.Client;

/// <summary>The newest line of the chat, in windows that have room for one. A click is the owner's to answer.</summary>
public sealed class SimpleChatContent : Component
{
    enum ColorType { all, team, guild, whisper, battle, count }

    public Image chatTypeImage = null!;
    public Label chatTypeText = null!, content = null!;
    /// <summary>White leaves the picture its own colour.</summary>
    public Color[] channelNameColor = [.. Enumerable.Repeat(Color.White, (int)ColorType.count)];
    /// <summary>None for all.</summary>
    public NetClient.ChatType[] chatShowTypes = [];
    public EventList onClick = new();

    protected override void OnCreated()
    {
        if (channelNameColor.Length != (int)ColorType.count) Logger.Error("色彩定义错误.");
        Get<Button>()?.onClick += onClick.Raise;
    }

    /// <summary>Begins to follow the chat: when the owner is shown. <see cref="Shut"/> ends it.</summary>
    public void Init()
    {
        NetChatInfo.Instance.onAddShowItem -= OnChatItemAdded;
        NetChatInfo.Instance.onAddShowItem += OnChatItemAdded;
        content.text = "";
    }

    public void Shut() => NetChatInfo.Instance?.onAddShowItem -= OnChatItemAdded;

    protected override void OnDestroyed() => Shut();

    void OnChatItemAdded(int id)
    {
        if (NetChatInfo.Instance.GetChatItem(id, NetChatInfo.ChatFaceShowType.ChatFaceShowString) is not { } item) return;
        if (chatShowTypes.Length > 0 && !chatShowTypes.Contains(item.chatType)) return;
        chatTypeImage.color = channelNameColor[(int)(item.chatType switch
        {
            NetClient.ChatType.whisper or NetClient.ChatType.echo => ColorType.whisper,
            NetClient.ChatType.team => ColorType.team,
            _ => ColorType.all,
        })];
        chatTypeText.text = NameOf(item);
        content.text = Describe(item);
    }

    /// <summary>The page on which it stands.</summary>
    public static string NameOf(NetChatInfo.Item item) => TextManager.GetText("chatPage" + NetChatInfo.Instance.GetShowCategoryType(item.chatType, item.ownerUid));

    /// <summary>Who says what, in one line. Faces must be names already.</summary>
    public static string Describe(NetChatInfo.Item item) =>
        item.chatType == NetClient.ChatType.count ? item.content : $"{TextManager.WithoutTags(item.srcName)}:{ChatFace.ToNames(item.content)}";
}
