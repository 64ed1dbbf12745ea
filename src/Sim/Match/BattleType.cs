namespace Skarn.Sim;

/// <summary>The battle modes. Their names are those that battle rooms and configurations use.</summary>
public enum BattleType
{
    None = 0,
    Vantri = 1,

    /// <summary>Two camps fight for the floors.</summary>
    VantriCamp = 2,

    /// <summary>Groups of friends.</summary>
    VantriDouble = 3,

    /// <summary>The last one standing wins.</summary>
    VantriEscape = 4,
    VantriTrain = 5,
    VantriGuide = 6,
}
