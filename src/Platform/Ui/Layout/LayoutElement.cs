namespace Skarn.Platform;

/// <summary>What a node asks of the group above it, in place of what its contents would ask.</summary>
public sealed class LayoutElement : Component
{
    /// <summary>The group passes it over.</summary>
    public bool ignored;
    /// <summary>Below 0: as the contents want it.</summary>
    public float width = -1, height = -1;
    public float minWidth, minHeight;
    public float maxWidth = float.MaxValue, maxHeight = float.MaxValue;
    /// <summary>Its part of the room that is left where a group fills it.</summary>
    public float share = 1;
}
