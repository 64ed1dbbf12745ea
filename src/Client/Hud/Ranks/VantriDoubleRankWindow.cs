/*
 * Shows two pairs, each in a CampVisualData of its own. The window hides both at first; a pair's
 * node appears once Refresh has been given two players and Visible allows it. Only the leading
 * pair can be hidden from outside.
 */
namespace Skarn.Client;

/// <summary>The leading pair of the battle, and the local player's own.</summary>
public sealed class VantriDoubleRankWindow : Window
{
    public CampVisualData? rankDataList, selfRankData;

    /// <summary>A pair with its place. It is hidden until both are known.</summary>
    public sealed class CampVisualData : Component
    {
        bool m_isFilled;

        public Label? rankText;
        public PlayerRankInfoControl? playerInfo1, playerInfo2;

        public bool Visible
        {
            get;
            // Before the first filling this only remembers the wish, and Refresh applies it later.
            set
            {
                field = value;
                Node.Active = value && m_isFilled;
            }
        } = true;

        public void Refresh(int battleType, GroupRankInfo info)
        {
            // A missing or incomplete pair changes nothing, so a pair already shown keeps its last
            // texts.
            if (info.IsNull || info.names.Length != 2) return;
            rankText?.text = info.groupRank.ToString();
            playerInfo1?.Refresh(battleType, 0, info.types[0], info.names[0], info.scores[0], info.palyerCamp);
            playerInfo2?.Refresh(battleType, 1, info.types[1], info.names[1], info.scores[1], info.palyerCamp);
            // Later refreshes only change texts; from then on the node is switched by Visible
            // alone.
            if (m_isFilled) return;
            m_isFilled = true;
            Node.Active = Visible;
        }
    }

    protected override void OnInit()
    {
        rankDataList?.Node.Active = false;
        selfRankData?.Node.Active = false;
    }

    public void RefreshPlayerUI(int battleType, GroupRankInfo firestRankInfo) => rankDataList?.Refresh(battleType, firestRankInfo);

    public void RefreshSelfUI(int battleType, GroupRankInfo info) => selfRankData?.Refresh(battleType, info);

    public void SetPlayerRankShow(bool visable) => rankDataList?.Visible = visable;
}
