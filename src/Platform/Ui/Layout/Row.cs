namespace Skarn.Platform;

/// <summary>Children side by side.</summary>
public sealed class Row : LineGroup
{
    protected override bool Across => true;
}
