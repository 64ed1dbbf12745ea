using System.Numerics;

namespace Skarn.Client;

/// <summary>Where an effect on its way is to arrive.</summary>
public sealed class PositionTarget : Component
{
    public Vector3 destion;
}
