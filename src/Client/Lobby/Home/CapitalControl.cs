using Skarn.Net;

namespace Skarn.Client;

/// <summary>Shows how much the player has of a currency, and leads to more of it.</summary>
public sealed class CapitalControl : Component
{
    PlayerWatch m_Balance = null!;

    public CapitalType capitalType;
    public Image? iconImage;
    public Label? valueText;
    public Button? obtainButton;

    protected override void OnCreated()
    {
        var attribute = CapitalName.Get(capitalType);
        m_Balance = new(player => valueText?.text = ((long)player.QueryAttr(attribute)).ToString(), attribute);
        obtainButton?.onClick += OnAddCapital;
        iconImage?.sprite = SpriteDatabase.current.GetSprite("CapitalType", (int)capitalType) ?? iconImage.sprite;
    }

    void OnAddCapital()
    {
        if (capitalType == CapitalType.nobind) OnlineStoreWindow.ShowNobindItem();
        else if (capitalType == CapitalType.gold) OnlineStoreWindow.ShowGoldItem();
    }

    protected override void OnEnabled() => m_Balance.Begin();

    protected override void OnDisabled() => m_Balance.End();
}
