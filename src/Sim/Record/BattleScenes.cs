namespace Skarn.Sim;

/// <summary>
/// The scene of each mode, for all who set up a battle: <see cref="BattleData.sceneRes"/> and a room's "res". What lies there for a
/// mode stands in its "fightConfig", which must list the scene too.
/// </summary>
public static class BattleScenes
{
    public static string Of(BattleType type) => type switch
    {
        BattleType.Vantri => "SugarBrawl",
        BattleType.VantriCamp => "WaffleBay",
        BattleType.VantriDouble => "CherryGarden",
        BattleType.VantriEscape => "FrostCrater",
        BattleType.VantriTrain => "SugarBrawl",
        BattleType.VantriGuide => "SugarBrawl",
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "This mode has no scene"),
    };
}
