using Skarn.Net;

namespace Skarn.Client;

/// <summary>Shows how much the player has of a currency.</summary>
public sealed class CapitalControl : Component
{
    PlayerWatch m_Balance = null!;

    public CapitalType capitalType;
    public Image? iconImage;
    public Label? valueText;
    // Not built yet: players get more gold and gems in the store.

    protected override void OnCreated()
    {
        var attribute = CapitalName.Get(capitalType);
        m_Balance = new(player => valueText?.text = ((long)player.QueryAttr(attribute)).ToString(), attribute);
        iconImage?.sprite = SpriteDatabase.current.GetSprite("CapitalType", (int)capitalType) ?? iconImage.sprite;
    }

    protected override void OnEnabled() => m_Balance.Begin();

    protected override void OnDisabled() => m_Balance.End();
}
