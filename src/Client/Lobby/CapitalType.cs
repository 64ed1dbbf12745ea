namespace Skarn.Client;

/// <summary>The currencies. The player has N of them in the attribute "capital" followed by the number.</summary>
public enum CapitalType
{
    gold = 0,
    nobind = 1,
    jewelPiece = 3,
    jewelTicket = 4,
    rename = 7,
}
