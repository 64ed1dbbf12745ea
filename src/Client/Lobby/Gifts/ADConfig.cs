using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>What players get for watching an advert, and how often they may.</summary>
public sealed class ADConfig : DataAsset
{
    public bool isOpenAD = true;
    /// <summary>Seconds from one to the next.</summary>
    public int adCountDown = 10;
    public int ordinaryKeyDayLimit = 10, jewelKeyDayLimit = 10;
    public BattleResultDropDate[] battleResultDropDate = [];
    public ADRewardData[] datas = [];

    public sealed record BattleResultDropDate(BattleType battleType, KeyDropRatio[] keyDropRatios);

    public record struct KeyDropRatio(CapitalType capitalType, float ratio);

    public record struct ADRewardData(float ratio, string itemId, int amount);
}
