using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The best players of a battle of everybody against everybody.</summary>
public sealed class VantriBattleResultWindow : Window
{
    bool m_hasPlayed;

    /// <summary>The places of the cards, from the first to the last rank.</summary>
    public Rect?[] matchFather = [];
    public BattleResultRoleItem? roleItem;
    public Director? director;

    /// <summary>Only at the first call.</summary>
    public void PlayDirector()
    {
        if (m_hasPlayed) return;
        m_hasPlayed = true;
        director?.Play();
    }

    public void RefreshRoleCard(BattleResult? result)
    {
        if (result == null || !roleItem) return;
        roleItem!.Node.Active = false;
        for (var i = 0; i < matchFather.Length; i++)
        {
            if (result.GetItem(i) is not { } item || !matchFather[i]) continue;
            var card = roleItem.Node.Clone(matchFather[i]!.Node);
            card.Active = true;
            RefreshItem(result, item, card.Get<BattleResultRoleItem>()!);
        }
    }

    public static void RefreshItem(BattleResult result, BattleResult.Item item, BattleResultRoleItem card)
    {
        card.RefreshContent(item);
        card.isMvp = item.uid == result.GetMvpItem()?.uid;
        card.setBattleRank = item.rank;
    }
}
