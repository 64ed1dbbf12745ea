namespace Skarn.Client;

/// <summary>One look of a hero, with a button that puts it on him.</summary>
public sealed class HeroSkinCard : CardScrollViewItem
{
    public Label? nameText, interactiveText;
    public Image? qualityImage, frameImage;
    public Button? interactiveButton;
    public Color noSkinColor = Color.White, haveSkinColor = Color.Black;
    /// <summary>The button's looks: not owned, worn, and to be put on.</summary>
    public Sprite? noSkinSprite, haveNormalSkinSprite, haveSkinSprite;

    /// <summary>What the template says: the way to what could be the player's.</summary>
    string? m_OfferKey;

    public int roleIndex { get; private set; }
    public int skinIndex { get; private set; }

    protected override void OnCreated() => interactiveButton?.onClick += OnPressed;

    void OnPressed()
    {
        var heroes = NetHeroInfo.Instance;
        // One beside the middle is not what the hero shows.
        if (scrollView?.currentSelected != this) scrollView?.ResetCenterItem(this);
        else if (!heroes.HasSkin(roleIndex, skinIndex)) OnlineStoreWindow.ShowSkins();
        else if (heroes.GetDefaultSkin(roleIndex) != skinIndex) heroes.SetDefaultSkin(roleIndex, skinIndex);
    }

    public void RefreshContent(int roleIndex, int skinIndex)
    {
        m_OfferKey ??= interactiveText?.text ?? "";
        (this.roleIndex, this.skinIndex) = (roleIndex, skinIndex);
        nameText?.text = RoleNameDatabase.GetRoleSkinName(roleIndex, skinIndex);
        SetIcon(RoleIconDatabase.GetBodyIcon(roleIndex, skinIndex), RoleIconDatabase.GetBodyEffectMaterial(roleIndex, skinIndex));
        var quality = SkinQualityDatabase.GetSprite(roleIndex, skinIndex);
        qualityImage?.sprite = quality;
        qualityImage?.Node.Active = quality != null;

        var hasSkin = NetHeroInfo.Instance.HasSkin(roleIndex, skinIndex);
        var color = hasSkin ? haveSkinColor : noSkinColor;
        foreach (var graphic in (Graphic?[])[frameImage, scrollImage, qualityImage, nameText]) graphic?.color = color;
        if (!hasSkin)
        {
            CloseEffect();
            // Nobody comes back from the shop to the choice before a battle.
            var canBuy = NetHeroInfo.Instance.HasHero(roleIndex) && !WindowDatabase.GetWindow<SelectWindow>();
            ShowButton(noSkinSprite, canBuy, canBuy ? m_OfferKey : "CantBuySkinNoHero");
        }
        else if (NetHeroInfo.Instance.GetDefaultSkin(roleIndex) == skinIndex)
        {
            ShowButton(haveNormalSkinSprite, false, "DefaultSkin");
        }
        else
        {
            ShowButton(haveSkinSprite, true, "SetDefaultSkin");
        }
    }

    void ShowButton(Sprite? look, bool interactable, string text)
    {
        interactiveButton?.interactable = interactable;
        interactiveButton?.Get<Image>()?.sprite = look;
        interactiveText?.text = TextManager.GetText(text);
    }
}
