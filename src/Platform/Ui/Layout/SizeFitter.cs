namespace Skarn.Platform;

/// <summary>Makes its rectangle as large as the contents ask for.</summary>
public sealed class SizeFitter : Component
{
    public bool width;
    public bool height = true;

    /// <summary>At once, without waiting for the frame's layout.</summary>
    public void Fit() => Layout.Refresh(Node.GetOrAdd<Rect>());

    internal void Fit(Rect rect)
    {
        if (width) rect.width = Layout.PreferredWidth(rect);
        if (height) rect.height = Layout.PreferredHeight(rect, rect.size.X);
        rect.Follow();
    }
}
