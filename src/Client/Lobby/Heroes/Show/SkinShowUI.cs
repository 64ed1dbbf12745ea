namespace Skarn.Client;

/// <summary>The looks of the chosen hero, side by side: the one in the middle is the one that he shows.</summary>
public sealed class SkinShowUI : RoleShowContentBaseUI
{
    readonly Dictionary<string, HeroSkinCard> skinCardDic = [];
    int m_RoleIndex;

    public Label? titleText, descText;
    public CardScrollView? skinScrollView;
    public HeroSkinCard? skinViewItemPrefab;

    protected override void OnCreated()
    {
        skinScrollView?.viewItemPrefab = skinViewItemPrefab;
        skinScrollView?.onItemSelected += static change =>
        {
            if (change.New is HeroSkinCard card) RoleSelectManager.SelectRole(card.roleIndex, card.skinIndex);
        };
    }

    protected override void OnEnabled() => Show();
    protected override void OnDisabled() => Close();

    public override void Show()
    {
        titleText?.Enabled = true;
        descText?.Enabled = true;
        NetHeroInfo.Instance.onHeroAdd += OnHeroAdd;
        NetHeroInfo.Instance.onSkinAdd += RefreshSkinCard;
        NetHeroInfo.Instance.onSkinChanged += OnSkinChanged;
        RefreshRole(RoleSelectManager.roleIndex);
    }

    public override void Close()
    {
        titleText?.Enabled = false;
        descText?.Enabled = false;
        Clear();
        if (NetHeroInfo.Instance is not { } heroes) return;
        heroes.onHeroAdd -= OnHeroAdd;
        heroes.onSkinAdd -= RefreshSkinCard;
        heroes.onSkinChanged -= OnSkinChanged;
    }

    void Clear()
    {
        m_RoleIndex = 0;
        skinCardDic.Clear();
        skinScrollView?.Clear();
    }

    /// <summary>It is called while a card arrives in the middle, too: the cards of the same hero must stay.</summary>
    public override void RefreshRole(int roleIndex)
    {
        if (!skinScrollView || !Node.ActiveInTree || roleIndex == m_RoleIndex) return;
        Clear();
        m_RoleIndex = roleIndex;
        foreach (var skin in RoleSkinDatabase.GetSortSkins(roleIndex).Reverse())
        {
            if (skinScrollView.AddItem(skin) is not HeroSkinCard card) continue;
            skinCardDic[$"{roleIndex}_{skin}"] = card;
            card.RefreshContent(roleIndex, skin);
            if ((roleIndex, skin) == (RoleSelectManager.roleIndex, RoleSelectManager.skinIndex)) skinScrollView.currentSelected = card;
        }
    }

    public override void RefreshSkin(int roleIndex, int skinIndex)
    {
        if (RoleConfigDatabase.GetRole(roleIndex)?.GetSkin(skinIndex) is not { } skin) return;
        titleText?.text = skin.GetTitle();
        descText?.text = skin.GetDesc();
        if (skinCardDic.TryGetValue($"{roleIndex}_{skinIndex}", out var card)) skinScrollView?.currentSelected = card;
    }

    public void RefreshSkinCard(int roleIndex, int skinIndex)
    {
        if (skinCardDic.TryGetValue($"{roleIndex}_{skinIndex}", out var card)) card.RefreshContent(roleIndex, skinIndex);
    }

    // What is worn, and whether it can be, is said by all cards.
    void OnHeroAdd(int hero) => RefreshCards();
    void OnSkinChanged(int hero, int skin) => RefreshCards();

    void RefreshCards()
    {
        foreach (var card in skinCardDic.Values) card.RefreshContent(card.roleIndex, card.skinIndex);
    }
}
