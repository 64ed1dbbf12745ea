namespace Skarn.Client;

/// <summary>Tells that letters are new, of some types or of all.</summary>
public sealed class LetterStatusControl : Component
{
    const string NewMark = "NewMark";

    UIComponent m_UI = null!;

    /// <summary>Only seen while there are some. Without one the element itself moves.</summary>
    public Node? badge;
    public Label? count;
    /// <summary>None for all.</summary>
    public NetLetterInfo.LetterType[] letterTypes = [];

    protected override void OnCreated() => m_UI = (badge ?? Node).GetOrAdd<UIComponent>();

    protected override void OnEnabled()
    {
        NetLetterInfo.Instance.StartQueryUnread();
        NetLetterInfo.Instance.OnReceiveUnreaded += Refresh;
        Refresh();
    }

    // The connection may be gone when the program ends.
    protected override void OnDisabled() => NetLetterInfo.Instance?.OnReceiveUnreaded -= Refresh;

    void Refresh()
    {
        var letters = NetLetterInfo.Instance;
        var amount = letterTypes.Length == 0 ? letters.GetAllUnreadCount() : letterTypes.Sum(letters.GetUnreadCount);
        badge?.Active = amount > 0;
        count?.text = amount.ToString();
        if (amount > 0) m_UI.Play(NewMark, loop: true);
        else m_UI.Stop(NewMark);
    }
}
