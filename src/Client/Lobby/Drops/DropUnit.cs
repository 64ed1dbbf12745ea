using System.Xml.Linq;
using Skarn.Net;

namespace Skarn.Client;

/// <summary>Unknow makes no unit.</summary>
public enum DropType { Group, Item, ItemRandomAmount, ItemWithLevel, Unknow }

/// <summary>How a group chooses. Players are shown all that can come out, whatever it says.</summary>
public enum GroupDropType { SelectOne, OneByOne, DirectSelectOne, DirectOneByOne, Count }

/// <summary>The kind is none for an item that nobody knows.</summary>
public readonly record struct DropItem(ToolItemData? data, int amount);

/// <summary>What can come out of a drop: an item, or several units. An attribute that is missing or wrong fails.</summary>
public abstract class DropUnit
{
    public abstract DropType getDropType();
    public abstract void GetDropInfo(List<DropItem> items);
    public abstract void LoadFromXml(XElement element);

    public static DropUnit? CreateDropUnit(DropType type) => type switch
    {
        DropType.Group => new DropGroupUnit(),
        DropType.Item => new DropItemUnit(),
        DropType.ItemRandomAmount => new DropItemRandomAmountUnit(),
        DropType.ItemWithLevel => new DropItemWithLevelUnit(),
        _ => null,
    };

    /// <summary>The unit that an element describes.</summary>
    public static DropUnit Read(XElement element)
    {
        var type = Enum.Parse<DropType>(Text(element, "dropType"));
        var unit = CreateDropUnit(type) ?? throw new FormatException($"nothing drops by the type {type}");
        unit.LoadFromXml(element);
        return unit;
    }

    protected static string Text(XElement element, string attribute) =>
        (string?)element.Attribute(attribute) ?? throw new FormatException($"<{element.Name}> has no '{attribute}'");

    protected static ToolItemData? Find(string itemId)
    {
        if (itemId == "") return null;
        if (ToolItemDataSet.current is { } items) return items[itemId];
        Logger.Error("物品数据集合为空,没有加载！");
        return null;
    }
}

public sealed class DropItemUnit : DropUnit
{
    string itemId = "";
    int amount;

    public override DropType getDropType() => DropType.Item;
    public override void LoadFromXml(XElement element) => (itemId, amount) = (Text(element, "itemId"), (int)element.Attribute("amount")!);
    public override void GetDropInfo(List<DropItem> items) => items.Add(new(Find(itemId), amount));
}

/// <summary>Players are shown the most that it can be.</summary>
public sealed class DropItemRandomAmountUnit : DropUnit
{
    string itemId = "";
    int minAmount, maxAmount;

    public override DropType getDropType() => DropType.ItemRandomAmount;

    public override void LoadFromXml(XElement element) =>
        (itemId, minAmount, maxAmount) = (Text(element, "itemId"), (int)element.Attribute("minAmount")!, (int)element.Attribute("maxAmount")!);

    public override void GetDropInfo(List<DropItem> items) => items.Add(new(Find(itemId), maxAmount));
}

/// <summary>So much for each level of the player.</summary>
public sealed class DropItemWithLevelUnit : DropUnit
{
    string itemId = "";
    float amount;

    public override DropType getDropType() => DropType.ItemWithLevel;
    public override void LoadFromXml(XElement element) => (itemId, amount) = (Text(element, "itemId"), (float)element.Attribute("amount")!);

    public override void GetDropInfo(List<DropItem> items) =>
        items.Add(new(Find(itemId), (int)(amount * (int)(NetManager.Instance.netMainPlayer?.QueryAttr(PlayerAttr.level) ?? 0))));
}

public sealed class DropGroupUnit : DropUnit
{
    GroupDropType groupDropType;
    List<DropUnit> dropItems = [];

    public override DropType getDropType() => DropType.Group;

    public override void LoadFromXml(XElement element)
    {
        groupDropType = Enum.Parse<GroupDropType>(Text(element, "groupDropType"));
        dropItems = [.. element.Elements("item").Select(Read)];
    }

    public override void GetDropInfo(List<DropItem> items) => dropItems.ForEach(unit => unit.GetDropInfo(items));
}
