namespace Skarn.Client;

/// <summary>Shows records on copies of one card, beside it. Copies are used again.</summary>
public sealed class CardList : Component
{
    readonly Queue<BaseCard> m_emptyCards = new();
    readonly List<BaseCard> m_cardList = [];

    /// <summary>Never shows anything itself: switch it off where it stands.</summary>
    public BaseCard? template;

    /// <summary>In their order, passing over what is none.</summary>
    public void Refresh<T>(T?[] datas) where T : BaseCardData
    {
        ReleaseAll();
        foreach (var data in datas)
        {
            if (data == null || GetEmptyCard() is not { } card) continue;
            card.SetData(data);
            m_cardList.Add(card);
        }
    }

    public BaseCard? GetEmptyCard()
    {
        if (!template) return null;
        if (!m_emptyCards.TryDequeue(out var card)) card = template.Node.Clone(template.Node.Parent).Get<BaseCard>()!;
        card.Node.Active = true;
        return card;
    }

    public void ReleaseCard(BaseCard card)
    {
        card.Node.Active = false;
        m_emptyCards.Enqueue(card);
    }

    void ReleaseAll()
    {
        foreach (var card in m_cardList)
        {
            card.SetData(null);
            ReleaseCard(card);
        }
        m_cardList.Clear();
    }

    protected override void OnDestroyed() => ReleaseAll();
}
