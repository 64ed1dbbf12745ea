using System.Text.Json;

namespace Skarn.Sim;

/// <summary>
/// What a battle ended with. As JSON it goes to the client and the server, into recordings, and back; the fields stand there in this order,
/// and each item and group is an array of cells.
/// </summary>
public sealed partial class BattleResult
{
    internal static readonly JsonSerializerOptions Options = new() { IncludeFields = true, Converters = { new PlainText() } };

    /// <summary>Of the client that worked it out.</summary>
    public string? version;
    public string? battleType;

    /// <summary>Seconds without the start wait. Items need it, so it is set before them.</summary>
    public int gameTime;

    /// <summary>1 for a draw.</summary>
    public int isDraw;

    /// <summary>The uid of the best player.</summary>
    public string? mvp;

    /// <summary>Best first; none in modes without groups.</summary>
    public List<Group>? groups;

    /// <summary>In the order of the result.</summary>
    public List<Item>? items;

    public string ToJson() => JsonSerializer.Serialize(this, Options);

    /// <summary>Fails for what is no battle result.</summary>
    public static BattleResult Parse(string json) => JsonSerializer.Deserialize<BattleResult>(json, Options) ?? throw new JsonException("no battle result");

    /// <summary>Works out the player's kdi and puts the item where the mode's order wants it.</summary>
    public void AddItem(Item item)
    {
        var divisor = (Fix64)(item.death + 1) * (Fix64)(gameTime / 10);
        if (divisor == Fix64.Zero) divisor = Fix64.One;
        item.kdi = ((Fix64)(item.kill * 150 + item.assist * 100) / divisor).RawValue;

        items ??= [];
        Insert(items, item, battleType switch
        {
            nameof(BattleType.VantriCamp) => other => other.floor < item.floor,
            nameof(BattleType.VantriEscape) => _ => false,
            _ => other => other.score < item.score || (other.score == item.score && other.death > item.death),
        });
    }

    public void AddGroup(int group, int score) => Insert(groups ??= [], new(group, score), other => other.score < score);

    /// <summary>Before the first that the new one beats.</summary>
    static void Insert<T>(List<T> list, T added, Predicate<T> isBeaten)
    {
        var index = list.FindIndex(isBeaten);
        list.Insert(index < 0 ? list.Count : index, added);
    }

    public Item? GetItem(int index)
    {
        if (items == null || (uint)index >= (uint)items.Count) return null;
        return items[index] with { rank = index + 1 };
    }

    public Item? GetItem(string uid) => GetItem(items?.FindIndex(item => item.uid == uid) ?? -1);

    /// <summary>The first with the highest kdi.</summary>
    public Item? GetMvpItem()
    {
        var best = -1;
        for (var i = 0; i < items?.Count; i++)
        {
            if (best < 0 || items[i].kdi > items[best].kdi) best = i;
        }
        return GetItem(best);
    }

    public Group? GetGroupByIndex(int index) => groups != null && (uint)index < (uint)groups.Count ? groups[index] : null;

    public Group? GetGroupByGroup(int group) => groups?.Find(found => found.group == group);
}
