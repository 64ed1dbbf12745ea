using System.Text.Json;

namespace Skarn.Server;

// Clients know both by their numbers.

/// <summary>When it is forgotten what players have bought of a group's goods.</summary>
enum StoreRefresh { none, day, week }

enum StorePage { hot, skins, supplies }

/// <summary>Something that the store sells, at a price for each. Without a limit it is sold as often as players like.</summary>
sealed record Good(int Id, StorePage Page, string Item, CapitalType Currency, int Price, int? OldPrice, int Amount = 1, int Limit = 0);

sealed record GoodGroup(int Id, StoreRefresh Refresh, Good[] Goods);

/// <summary>What can be bought.</summary>
static class Store
{
    sealed record Table(GoodGroup[] Groups);

    public static readonly GoodGroup[] Groups = Content.ReadFile<Table>("collection/_store").Groups;

    /// <summary>Gems for what is not for sale.</summary>
    const int LeastWorth = 20;

    static readonly Dictionary<int, Good> Goods = Groups.SelectMany(static group => group.Goods).ToDictionary(static good => good.Id);

    /// <summary>As clients read it, who show the goods of a page in this order.</summary>
    public static readonly string Description = JsonSerializer.Serialize(new
    {
        groups = Groups.Select(static group => new[] { group.Id, (int)group.Refresh }),
        items = Groups.SelectMany(static group => group.Goods, static (group, good) => (group, good)).Select(static (entry, index) => new object[]
        {
            entry.good.Id, entry.group.Id, entry.good.Item, entry.good.Amount, (int)entry.good.Currency, entry.good.OldPrice ?? entry.good.Price,
            entry.good.Price, entry.good.Limit, "", (int)entry.good.Page, index,
        }),
    });

    public static Good? Find(int id) => Goods.GetValueOrDefault(id);

    /// <summary>What players get in place of something that they have already: as much as it costs.</summary>
    public static (CapitalType Currency, int Amount) WorthOf(string item) =>
        Goods.Values.FirstOrDefault(good => good.Item == item) is { } good ? (good.Currency, good.Price) : (CapitalType.nobind, LeastWorth);
}
