namespace Skarn.Client;

/// <summary>One kind in the bag, also when the player has none. Lists and slots share it with the bag.</summary>
public sealed class Jewel(JewelData data)
{
    /// <summary>More of a kind cannot be bought.</summary>
    const int MostBought = 4;

    public readonly JewelData data = data;
    public int amount;

    /// <summary>By all plans together in the bag, by the edited plan while the player chooses for one of its slots.</summary>
    public int usedAmount;
    public int buyAmount = 1;

    public int freeAmount => amount - usedAmount;
    public int buyMinAmount => 1;
    public int buyMaxAmount => Math.Max(MostBought - amount, 0);

    public void MaxBuyAmount() => buyAmount = Math.Max(buyMaxAmount, buyMinAmount);

    public void AddBuyAmount(int add)
    {
        if (add > 0 ? buyAmount < buyMaxAmount : buyAmount > buyMinAmount) buyAmount += add;
    }

    public void Clear() => buyAmount = 1;
}
