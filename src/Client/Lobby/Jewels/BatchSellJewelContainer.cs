namespace Skarn.Client;

/// <summary>All jewels of one level that lie in no plan, to be sold together.</summary>
public sealed class BatchSellJewelContainer
{
    public readonly Jewel[] toSellJewels;

    BatchSellJewelContainer(Jewel[] jewels) => toSellJewels = jewels;

    public static BatchSellJewelContainer Create(JewelContainer container, int level) =>
        new(container.GetJewels(jewel => jewel.data.level == level && jewel.usedAmount == 0));

    public int amount => toSellJewels.Sum(static jewel => jewel.freeAmount);

    public int price => toSellJewels.Sum(static jewel => jewel.data.sellPrice * jewel.freeAmount);
}
