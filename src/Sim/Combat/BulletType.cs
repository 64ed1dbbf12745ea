namespace Skarn.Sim;

/// <summary>How a bullet acts. The kinds without a remark stay where they were made.</summary>
public enum BulletType
{
    /// <summary>Flies straight and hits what it runs into.</summary>
    Fly = 1,
    FlyToPos = 2,
    Trace = 3,

    /// <summary>Hits all in its area at once.</summary>
    Range = 4,

    /// <summary>Hits the first on a line at once.</summary>
    Ray = 5,
    Teleport = 6,
    Adsorb = 7,
    HitTarget = 8,

    /// <summary>Flies out and back to its shooter.</summary>
    Boomerang = 9,
}

/// <summary>The area in which an explosion hits.</summary>
public enum BulletDamageRangeType
{
    Circle = 0,

    /// <summary>None.</summary>
    Aquare = 1,
    Sector = 2,

    /// <summary>A rectangle ahead of the bullet.</summary>
    MapAquare = 3,
}
