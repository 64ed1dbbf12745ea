namespace Skarn.Platform;

/// <summary>Children one below the other.</summary>
public sealed class Column : LineGroup
{
    protected override bool Across => false;
}
