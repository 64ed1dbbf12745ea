namespace Skarn.Sim;

// Further attributes of the scene.
public static partial class Attr
{
    public const string battleType = "battleType";
    public const string floorOccupyCountCamp_0 = "floorOccupyCountCamp_0";
    public const string floorOccupyCountCamp_1 = "floorOccupyCountCamp_1";
    public const string blueWillWin = "blueWillWin";
    public const string redWillWin = "redWillWin";
    public const string blueWinTime = "blueWinTime";
    public const string redWinTime = "redWinTime";

    public const string bigBossState = "bigBossState";
    public const string bigBossCountDown = "bigBossCountDown";
    public const string bigBossStartTime = "bigBossStartTime";
    public const string bigBoss = "bigBoss";
    public const string bigBossWin = "bigBossWin";
    public const string reliveIndex = "reliveIndex";
}
