using Skarn.Net;

namespace Skarn.Client;

/// <summary>What heroes need to rise. In use from the moment when the lobby's scene has brought it.</summary>
public sealed class HeroDatabase : DataAsset
{
    public CapitalType upgradeNeedCapitalType;
    /// <summary>By the level that the hero has, from 0 on.</summary>
    public int[] upgradeNeedCapitals = [], upgradeNeedExps = [];

    static HeroDatabase() => Application.Ended += static () => current = new();

    /// <summary>Never none: without a table heroes need nothing and cannot rise.</summary>
    public static HeroDatabase current { get; private set; } = new();

    protected override void OnLoaded() => current = this;

    /// <summary>0 at the highest level.</summary>
    public int GetUpgradeLevelNeedExp(int level) => upgradeNeedExps.ElementAtOrDefault(level);

    public int GetUpgradeLevelNeedCapital(int level) => upgradeNeedCapitals.ElementAtOrDefault(level);

    public CapitalType GetUpgradeLevelNeedCapitalType() => upgradeNeedCapitalType;
}
