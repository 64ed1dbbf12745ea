namespace Skarn.Client;

/// <summary>What the surprise of the day can hold. The server draws it.</summary>
public sealed class DayAwardDatabase : DataAsset
{
    public DayAwardData[] datas = [];
    /// <summary>For each day of the week, from Monday on.</summary>
    public DayBigAwardData[] dayBigAwards = new DayBigAwardData[7];

    public record struct DayAwardData(float ratio, int quality, string itemId, int amount);

    public record struct DayBigAwardData(string itemId, int amount);
}
