namespace Skarn.Sim;

/// <summary>
/// One subject of the battle's rules. <see cref="Init"/> finds the other modules and registers handlers; the battle's configuration is only there from the engine's start on.
/// </summary>
public abstract class ISimLogic
{
    /// <summary>False when the module could not set itself up; it stays in the battle all the same.</summary>
    public virtual bool Init() => true;

    /// <summary>The configuration is gone by now.</summary>
    public virtual bool Shut() => true;
}
