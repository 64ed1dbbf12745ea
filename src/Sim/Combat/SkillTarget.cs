namespace Skarn.Sim;

/// <summary>What a skill is aimed at.</summary>
public sealed class SkillTarget
{
    public ObjectID? target;

    /// <summary>Relative to the user.</summary>
    public Point3? pos;
}
