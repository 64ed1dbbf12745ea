namespace Skarn.Sim;

/// <summary>What makes a new player.</summary>
public sealed class PlayerEntry
{
    /// <summary>Its place in the list of players.</summary>
    public int index;
    public int group;
    public string uid = "";
    public string name = "";
    public int level;
    public int hero;
    public int skin;
    public BattleInfo.BornInfo born;
    public SimRoleConfig.LevelInfo values = new();

    /// <summary>Played by the computer.</summary>
    public bool ai;

    /// <summary>The AI kind; empty for that of all bots.</summary>
    public string aiConfigName = "";
}
