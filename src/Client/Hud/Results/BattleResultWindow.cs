namespace Skarn.Client;

/// <summary>What the player has done in the battle, and the board of its mode beside it.</summary>
public sealed class BattleResultWindow : Window
{
    bool m_hasFilled;

    public Rect vantriRoot = null!;
    public BattleResultRoleItem selfRoleItem = null!;
    public Button? returnButton, queueAgainButton;
    public Label? queueAgainText;
    public EventList vantriEvent = new();

    // Not built yet: details of all players, chat, and showing the result to others.

    protected override void OnInit()
    {
        returnButton?.onClick += () => Leave(NetBattleInfo.Instance.Return);
        queueAgainButton?.onClick += () => Leave(NetBattleInfo.Instance.Again);
    }

    protected override bool OnPreShow()
    {
        if (BattleEndManager.result != null) return true;
        // Nothing else leads out of here, and the room stays open for minutes.
        MessageBox.Show(static _ => NetBattleInfo.Instance.Return(), "错误", "战役结束数据错误.");
        return false;
    }

    protected override void OnShow()
    {
        if (m_hasFilled) return;
        m_hasFilled = true;
        var result = BattleEndManager.result!;
        // Who came too late to play has no row.
        if (result.GetItem(NetManager.Instance.AccUid) is { } self) VantriBattleResultWindow.RefreshItem(result, self, selfRoleItem);
        else selfRoleItem.Node.Active = false;
        if (NetBattleInfo.Instance.battleRoomInfo is { } room) queueAgainText?.text = TextManager.GetText(room is { groups: > 1, groupPlayers: > 1 } ? "teamAgain" : "queueAgain");
        // Not built yet: camps and pairs have boards of their own.
        WindowDatabase.ShowWindow<VantriBattleResultWindow>(board =>
        {
            board.Node.SetParent(vantriRoot.Node);
            vantriRoot.Node.Active = true;
            board.PlayDirector();
            board.RefreshRoleCard(result);
        });
        vantriEvent.Raise();
    }

    /// <summary>The server then closes the room, which leads back to the lobby.</summary>
    void Leave(Action leave)
    {
        if (NetBattleInfo.Instance.battleRoomInfo != null) leave();
        else Close();
    }
}
