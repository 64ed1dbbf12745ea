namespace Skarn.Client;

/// <summary>How a bullet is shown.</summary>
public enum BulletBehaviour
{
    /// <summary>A thing of its own that flies straight.</summary>
    Fly,

    /// <summary>A tie that hangs on the shooter.</summary>
    Link,

    /// <summary>A ribbon from the shooter to a point.</summary>
    Ray,

    /// <summary>A thing of its own that always reaches its target.</summary>
    Trace,

    /// <summary>A single particle that flies straight.</summary>
    FlySimple,

    /// <summary>A single particle that comes back.</summary>
    Boomerang,

    /// <summary>A single particle at a point.</summary>
    Pos,
}
