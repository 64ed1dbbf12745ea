using Skarn.Net;

namespace Skarn.Client;

/// <summary>One way of drawing jewels.</summary>
public sealed class JewelDrawData : DataAsset
{
    public JewelDrawType type;

    /// <summary>How many jewels come at once: the last out of the rare ones, if there are any, all others out of the usual ones.</summary>
    public int amount = 1;
    public JewelDropData? drop;
    public JewelDropData? rareDrop;

    // The price of one draw; 0: nobody asks whether the player has it.
    public CapitalType capitalType;
    public int capital;

    public string dropId => drop?.Name ?? "";
    public string rareDropId => rareDrop?.Name ?? "";
}

public enum JewelDrawType
{
    C = 3,
    D = 4,
    E = 5,
}
