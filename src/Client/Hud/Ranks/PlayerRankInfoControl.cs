using Skarn.Sim;

namespace Skarn.Client;

/// <summary>A row of the battle's ranking.</summary>
public sealed class PlayerRankInfoControl : Component
{
    /// <summary>Names of the pictures for the first places.</summary>
    public enum RankTopThree { first = 1, second, third }

    public Label? m_rankText, m_nameText, m_scoreText;

    /// <summary>The rank is a picture, not a number.</summary>
    public bool rankIconShow = true;

    public void Refresh(int battleType, int rank, ObjectType type, string name, int score, int playerCamp)
    {
        var color = battleType == (int)BattleType.Vantri ? ColorDatabase.current.GetColor("BattleObject", (int)type) : ColorDatabase.current.GetColor("BattleCamp", playerCamp);
        Show(m_rankText, rankIconShow ? $"<sprite name={(RankTopThree)rank}>" : rank.ToString());
        Show(m_nameText, TextManager.WithoutTags(name));
        Show(m_scoreText, score.ToString());

        void Show(Label? label, string text)
        {
            if (label) (label.text, label.color) = (text, color);
        }
    }
}
