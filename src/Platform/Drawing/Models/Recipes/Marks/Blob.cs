using System.Numerics;

namespace Skarn.Platform;

/// <summary>A filled outline.</summary>
sealed record Blob(Ball Host, Vector3[] Points, bool Sharp) : Mark(Host)
{
    public override void Build(Surface surface) => Fill(surface, Sharp ? Points : Outline.Smooth(Points, closed: true, 3));
}
