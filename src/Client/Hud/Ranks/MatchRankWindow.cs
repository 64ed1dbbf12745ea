/*
 * Clones its rows from templates once, then only refills and switches them. Both roots stay hidden
 * until their first refresh. After that the root of the best obeys SetPlayerRankShow, while the
 * local player's stays on.
 */
namespace Skarn.Client;

/// <summary>The best players of the battle, and the local one.</summary>
public sealed class MatchRankWindow : Window
{
    readonly List<PlayerRankInfoControl> m_playerRankControls = [];
    PlayerRankInfoControl? m_selfRankControl;
    bool m_playerRankRootShown, m_selfRankRootShown;

    public PlayerRankInfoControl? template, selfTemplate;
    public Rect? playerRankRoot, selfRankRoot;

    /// <summary>How many of the best are shown.</summary>
    public int rankShowAmount = 3;

    protected override void OnInit()
    {
        // The number of rows is settled here; a later change of rankShowAmount adds none.
        for (var i = 0; i < rankShowAmount; i++)
            if (Make(template, playerRankRoot) is { } row) m_playerRankControls.Add(row);
        m_selfRankControl = Make(selfTemplate, selfRankRoot);
        template?.Node.Active = false;
        selfTemplate?.Node.Active = false;
        // Until there is something to show.
        playerRankRoot?.Node.Active = false;
        selfRankRoot?.Node.Active = false;
    }

    static PlayerRankInfoControl? Make(PlayerRankInfoControl? template, Rect? root)
    {
        if (!template || !root) return null;
        var row = template.Node.Clone(root.Node);
        // Switched on explicitly, so that a row does not depend on the state of its template.
        row.Active = true;
        return row.Get<PlayerRankInfoControl>();
    }

    public void RefreshPlayerUI(int battleType, RankInfo[] infos)
    {
        for (var i = 0; i < m_playerRankControls.Count; i++)
        {
            var row = m_playerRankControls[i];
            // With 3 rows and 2 infos the third row is switched off, and its info is never read.
            row.Node.Active = i < infos.Length && !infos[i].IsNull;
            if (row.Node.Active) row.Refresh(battleType, i + 1, infos[i].type, infos[i].name, infos[i].score, infos[i].camp);
        }
        // Only the first refresh shows the root. Doing so each time would undo a
        // SetPlayerRankShow(false) at the next change of rank.
        if (!m_playerRankRootShown) SetPlayerRankShow(true);
        m_playerRankRootShown = true;
    }

    public void RefreshSelfUI(int battleType, RankInfo info)
    {
        // Without a rank the row keeps what it last showed.
        if (info.IsNull || m_selfRankControl is not { } row) return;
        row.Node.Active = true;
        row.Refresh(battleType, info.rank, info.type, info.name, info.score, info.camp);
        if (!m_selfRankRootShown) selfRankRoot?.Node.Active = true;
        m_selfRankRootShown = true;
    }

    public void SetPlayerRankShow(bool shown) => playerRankRoot?.Node.Active = shown;
}
