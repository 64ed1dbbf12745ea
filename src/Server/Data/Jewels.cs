namespace Skarn.Server;

/// <summary>A kind of jewels. Slots take only those of their own type.</summary>
sealed record Jewel(string Type, int Level, int BuyPrice, int SellPrice);

/// <summary>All plans have the same slots.</summary>
sealed record JewelSlot(int Index, string Type, int NeedLevel);

/// <summary>A way to draw. The last jewel comes out of the rare ones, if there are any.</summary>
sealed record JewelDraw(JewelDrawType Type, string Drop, string? RareDrop, CapitalType CapitalType, int Capital, int Amount = 1);

/// <summary>As clients know it.</summary>
enum JewelDrawType { C = 3, D = 4, E = 5 }

/// <summary>What a draw can bring, each as often as its ratio says.</summary>
sealed record JewelDrop(JewelDrop.Item[] Items)
{
    public sealed record Item(double Ratio, string Jewel);

    public string Next()
    {
        var left = Random.Shared.NextDouble() * Items.Sum(static item => item.Ratio);
        return (Array.Find(Items, item => (left -= item.Ratio) < 0) ?? Items[^1]).Jewel;
    }
}

/// <summary>The tables that clients have, too: players read the prices and chances that count here.</summary>
static class Jewels
{
    public const int Plans = 3;

    /// <summary>Of each kind, for those who buy. Draws and presents may bring more.</summary>
    public const int MostBought = 4;

    /// <summary>The first of a day costs nothing.</summary>
    public const JewelDrawType FreeDraw = JewelDrawType.C;

    public static readonly Dictionary<string, Jewel> All = Read<Jewel>("JewelData");
    public static readonly Dictionary<int, JewelSlot> Slots = Read<JewelSlot>("JewelEquipData").Values.ToDictionary(static slot => slot.Index);
    public static readonly Dictionary<JewelDrawType, JewelDraw> Draws = Read<JewelDraw>("JewelDrawData").Values.ToDictionary(static draw => draw.Type);
    static readonly Dictionary<string, JewelDrop> Drops = Read<JewelDrop>("JewelDropData");

    static Dictionary<string, T> Read<T>(string type) => Content.Read<T>("collection", type);

    public static IEnumerable<string> Draw(JewelDraw draw)
    {
        for (var left = draw.Amount; left > 0; left--) yield return Drops[left == 1 ? draw.RareDrop ?? draw.Drop : draw.Drop].Next();
    }
}
