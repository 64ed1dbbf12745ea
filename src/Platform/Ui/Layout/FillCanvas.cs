namespace Skarn.Platform;

/// <summary>Makes its rectangle as large as the canvas, however small the parts are in which it stands: for the dark ground behind a question.</summary>
public sealed class FillCanvas : Component, IArranger
{
    void IArranger.Arrange(Rect rect)
    {
        if (rect.Parent is { } parent && Node.GetAbove<Canvas>() is { } canvas) rect.Occupy(canvas.rect.BoundsIn(parent));
    }
}
