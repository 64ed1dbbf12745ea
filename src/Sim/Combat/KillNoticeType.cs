namespace Skarn.Sim;

public enum KillNoticeType
{
    none = 0,
    kill = 1,

    /// <summary>The big boss fell.</summary>
    endOff = 2,
    god = 3,
    multikill = 4,
}
