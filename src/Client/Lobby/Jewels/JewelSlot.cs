using Skarn.Net;

namespace Skarn.Client;

/// <summary>A slot of one plan, and what lies in it.</summary>
public sealed class JewelSlot(JewelEquipData data)
{
    public readonly JewelEquipData data = data;
    public Jewel? jewel;

    public int index => data.index;
    public JewelType type => data.type;
    public bool empty => jewel == null;

    /// <summary>Until the player's level is high enough.</summary>
    public bool locked => NetManager.Instance.netMainPlayer is not { } player || (int)player.QueryAttr(PlayerAttr.level) < data.needLevel;
}
