using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The board of a mode within the <see cref="BattleResultWindow"/>. This one shows the best of a battle of everybody against everybody.</summary>
public class VantriBattleResultWindow : Window
{
    bool m_hasPlayed;

    /// <summary>The places of the cards, from the first on.</summary>
    public Rect?[] matchFather = [];
    public BattleResultRoleItem? roleItem;

    /// <summary>Lets the cards enter.</summary>
    public Director? director;

    /// <summary>Only at the first call.</summary>
    public void PlayDirector()
    {
        if (m_hasPlayed) return;
        m_hasPlayed = true;
        director?.Play();
    }

    public virtual void RefreshRoleCard(BattleResult? result)
    {
        if (result == null || !roleItem) return;
        for (var i = 0; i < matchFather.Length; i++)
            if (result.GetItem(i) is { } item && matchFather[i] is { } place) AddCard(result, item, place).setBattleRank = item.rank;
    }

    protected BattleResultRoleItem AddCard(BattleResult result, BattleResult.Item item, Rect place)
    {
        var card = Copy(roleItem!, place);
        RefreshItem(result, item, card);
        BattleType(card);
        return card;
    }

    protected static T Copy<T>(T template, Rect place) where T : Component
    {
        template.Node.Active = false;
        var copy = template.Node.Clone(place.Node);
        copy.Active = true;
        return copy.Get<T>()!;
    }

    /// <summary>Lets the card look as the mode wants it.</summary>
    protected virtual void BattleType(BattleResultRoleItem card) => card.VantriBattle.Raise();

    public static void RefreshItem(BattleResult result, BattleResult.Item item, BattleResultRoleItem card)
    {
        card.RefreshContent(item);
        card.isMvp = item.uid == result.GetMvpItem()?.uid;
        card.setPlayerIcon = PlayerIconDatabase.GetIcon(NetBattleInfo.Instance.GetPlayerIconIndex(item.uid!));
        card.setRankImage = RankDatabase.current.GetRankIcon(NetBattleInfo.Instance.GetRankLevel(item.uid!));
        card.setDisplayTitle = TitleDatabase.GetTitleName(NetBattleInfo.Instance.GetDisplayTitle(item.uid!));
    }
}
