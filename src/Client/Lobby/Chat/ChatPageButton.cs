namespace Skarn.Client;

/// <summary>The tab of a page of the chat, with how many of its lines are unread.</summary>
public sealed class ChatPageButton : PageButton
{
    public Node? unreadedControl;
    public Label? unreadedCountText;

    public void RefreshUnreadCount(int count)
    {
        unreadedControl?.Active = count != 0;
        unreadedCountText?.text = $"{count}";
    }
}
