namespace Skarn.Net;

/// <summary>Names of the attributes in which the player has his currencies.</summary>
public static class CapitalName
{
    public const string gold = "capital0";
    public const string nobind = "capital1";
    public const string jewelPiece = "capital3";
    public const string jewelTicket = "capital4";
    public const string rename = "capital7";
    public const string jewelKeys = "capital9";

    /// <summary>Also for a currency without a name.</summary>
    public static string Get(CapitalType type) => "capital" + (int)type;
}
