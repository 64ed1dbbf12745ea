namespace Skarn.Client;

/// <summary>The player's last battles, the newest first.</summary>
public sealed class MatchInfoForm : Component
{
    public ListView? listView;
    /// <summary>Shown to those who have not fought yet.</summary>
    public Node? nothing;

    protected override void OnCreated()
    {
        if (listView?.listViewItemPrefab is not MatchInfoListViewItem) Logger.Error("ListViewItem预设不能为空，且必须是MatchInfoListViewItem");
    }

    public void RefresContent()
    {
        if (listView is not { } list) return;
        var battles = NetBattleInfo.Instance.GetHistoryItems();
        list.Clear();
        foreach (var battle in battles) (list.AddItem(battle) as MatchInfoListViewItem)?.Show(battle);
        nothing?.Active = battles.Count == 0;
    }
}
