namespace Skarn.Client;

/// <summary>Who has logged in at the maker's service chooses a server and enters it, as all others do.</summary>
public sealed class TezarEntryGameWindow : Window
{
    public EntryGameForm entry = null!;

    public void Show(string acc_uid, string token, Action on_cancel) => entry.Show(acc_uid, token, () =>
    {
        Close();
        on_cancel();
    }, TezarLoginHelper.Instance);
}
