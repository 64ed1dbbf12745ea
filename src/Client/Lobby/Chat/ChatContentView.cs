namespace Skarn.Client;

/// <summary>What the chat's window makes its lines of, and the way down to those that have come meanwhile.</summary>
public sealed class ChatContentView : Component
{
    public ChatContentViewItem selfChatItem = null!, otherChatItem = null!, systemChatItem = null!;
    public Button unreadMessageButton = null!;
    public Label unreadMessageCountText = null!;
    public EventList onUnreadMessageClicked = new();

    protected override void OnCreated() => unreadMessageButton.onClick += onUnreadMessageClicked.Raise;

    public void RefreshUnreadCount(int count)
    {
        unreadMessageButton.Node.Active = count > 0;
        unreadMessageCountText.text = TextManager.GetText("ChatUnread", count);
    }
}
