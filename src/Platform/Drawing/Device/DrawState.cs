namespace Skarn.Platform;

/// <summary>How triangles meet what is in the picture already. Colours are premultiplied, so that one blending serves covering and glowing.</summary>
[Flags]
public enum DrawState
{
    None = 0,
    DepthTest = 1,
    DepthWrite = 2,
    Blend = 4,
    HideBack = 8,
    HideFront = 16,
    DepthOnly = 32,
    Solid = DepthTest | DepthWrite | HideBack,
}
