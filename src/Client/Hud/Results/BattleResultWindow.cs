/*
 * Shows the local player's card, the reward and the buttons that lead on, and opens a second
 * window with the board for the battle's type, which it takes in under one of its roots. OnPreShow
 * refuses to show without BattleEndManager.result, so the later methods read it unchecked. OnShow
 * subscribes to the reward at each showing but fills card and board only at the first, and OnClose
 * ends the subscription.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>How the battle went for the player, and the board of its mode beside it.</summary>
public sealed class BattleResultWindow : Window
{
    /// <summary>
    /// Keeps a second OnShow from raising the mode's events and setting up the board again. Chat
    /// and reward come before this check and are renewed each time.
    /// </summary>
    bool m_hasFilled;

    public Rect? vantriRoot, vantriDoubleRoot, vantriCampRoot;
    public BattleResultRoleItem selfRoleItem = null!;
    public Button? returnButton, queueAgainButton, showDetailButton, shareButton;
    public Label? queueAgainText;

    /// <summary>What the battle brought, as soon as the server has told it.</summary>
    public Node? reward;
    public Label? experienceText, goldText, rankText;
    public Image? rankIcon;
    /// <summary>Around both, as camps fight for no rank.</summary>
    public Node? rank;
    public EventList vantriEvent = new(), vantriDoubleEvent = new(), vantriCampEvent = new();
    public EventList campWinEvent = new(), campFailEvent = new(), campFlatEvent = new();

    /// <summary>The newest line of what the players of the battle say.</summary>
    public SimpleChatContent? chatContent;

    protected override void OnInit()
    {
        // A control that the layout lacks is null, and ?. then skips the whole subscription.
        returnButton?.onClick += () => ResultExit.Return(this);
        queueAgainButton?.onClick += () => ResultExit.Again(this);
        showDetailButton?.onClick += ShowDetails;
        shareButton?.onClick += static () => WindowDatabase.ShowWindow<ShareWindow>(static card => card.ShowShare());
        chatContent?.onClick += static () => WindowDatabase.ShowWindow<ChatWindow>(
            static chat => chat.Show([NetChatInfo.ShowCategoryType.battle], NetChatInfo.ShowCategoryType.battle));
        AnalyticsReporter.ReportEvent(ReportEvent.BattleResult, NetManager.Instance.AccUid, ("matchType", $"{GameManager.Instance.matchType}"));
    }

    protected override bool OnPreShow()
    {
        if (BattleEndManager.result != null) return true;
        // Nothing else leads out of here, and the room stays open for minutes.
        MessageBox.Show(static _ => NetBattleInfo.Instance.Return(), TextManager.GetText("错误"), TextManager.GetText("战役结束数据错误."));
        return false;
    }

    protected override void OnShow()
    {
        // Subscribed before the call below, so the reward is shown whether it has already come or
        // arrives while the window is open.
        SimClientManager.onBattleReward += ShowReward;
        chatContent?.Init();
        ShowReward();
        if (m_hasFilled) return;
        m_hasFilled = true;
        var result = BattleEndManager.result!;
        ShowSelf(result);
        ResultExit.Name(queueAgainText);
        // The type is held as text and compared with the enum's names. A type that is none of
        // these raises no event and opens no board, but the player's card is filled by then.
        switch (result.battleType)
        {
            case nameof(BattleType.Vantri):
                ShowBoard<VantriBattleResultWindow>(result, vantriRoot);
                vantriEvent.Raise();
                break;
            // A draw is asked first, then a win, so whatever is neither counts as a defeat here.
            case nameof(BattleType.VantriCamp):
                (result.GetIsDraw() ? campFlatEvent : result.GetIsWin() ? campWinEvent : campFailEvent).Raise();
                ShowBoard<VantriCampResultWindow>(result, vantriCampRoot);
                vantriCampEvent.Raise();
                break;
            case nameof(BattleType.VantriDouble):
                ShowBoard<VantriDoubleResultWindow>(result, vantriDoubleRoot);
                vantriDoubleEvent.Raise();
                break;
        }
    }

    protected override void OnClose()
    {
        // The event belongs to SimClientManager and not to this window, so without this a closed
        // window would still be called for each reward.
        SimClientManager.onBattleReward -= ShowReward;
        chatContent?.Shut();
    }

    void ShowSelf(BattleResult result)
    {
        // Who came too late to play has no row.
        selfRoleItem.Node.Active = result.GetPlayerItem() != null;
        if (result.GetPlayerItem() is not { } self) return;
        VantriBattleResultWindow.RefreshItem(result, self, selfRoleItem);
        // RefreshItem leaves the rank alone, so whoever calls it has to set the rank.
        selfRoleItem.setBattleRank = self.rank;
    }

    /// <summary>
    /// Runs at each showing and at each reward event. While there is no reward the node is hidden
    /// and the labels keep their text.
    /// </summary>
    void ShowReward()
    {
        reward?.Active = SimClientManager.battleReward != null;
        if (SimClientManager.battleReward is not { } got) return;
        experienceText?.text = $"+{got.expValue}";
        goldText?.text = $"+{got.GetGold()}";
        rank?.Active = GameManager.Instance.matchType != BattleType.VantriCamp;
        // The three parts are for above, below and exactly zero: 12 gives +12, -7 gives -7 and 0
        // gives +0.
        rankText?.text = $"{got.rankChangeScore:+0;-0;+0}";
        rankIcon?.sprite = RankDatabase.current.GetRankIcon(got.rankLevel);
    }

    /// <summary>
    /// Without a root the board stays where the window database has put it. The cards are made
    /// before the director plays, as its timeline lets them enter.
    /// </summary>
    static void ShowBoard<T>(BattleResult result, Rect? root) where T : VantriBattleResultWindow => WindowDatabase.ShowWindow<T>(board =>
    {
        if (root)
        {
            board.Node.SetParent(root.Node);
            root.Node.Active = true;
        }
        board.RefreshRoleCard(result);
        board.PlayDirector();
    });

    /// <summary>
    /// The details open before this window closes, and their return button shows BattleResultWindow
    /// again. A type without a case of its own gets the single table of all players.
    /// </summary>
    void ShowDetails()
    {
        switch (BattleEndManager.result!.battleType)
        {
            case nameof(BattleType.VantriCamp): WindowDatabase.ShowWindow<BattleResultDetailWindowVantriCamp>(); break;
            case nameof(BattleType.VantriDouble): WindowDatabase.ShowWindow<VantriDoubleBattleResultDetailWindow>(); break;
            default: WindowDatabase.ShowWindow<BattleResultDetailWindowVantri>(); break;
        }
        Close();
    }
}
