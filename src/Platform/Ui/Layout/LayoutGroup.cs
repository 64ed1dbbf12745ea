using System.Numerics;

namespace Skarn.Platform;

/// <summary>Arranges the active children of its node in their order.</summary>
public abstract class LayoutGroup : Component, ISized, IArranger
{
    /// <summary>How a child gets its length along an axis.</summary>
    public enum Sizing
    {
        /// <summary>It keeps its own.</summary>
        Own,
        /// <summary>As its contents ask.</summary>
        Fit,
        /// <summary>At least what its contents ask, and its share of what is left.</summary>
        Fill,
    }

    /// <summary>The children to arrange, as <see cref="Collect"/> last found them.</summary>
    protected List<Rect> Items { get; } = [];

    /// <summary>Left, top, right, bottom.</summary>
    public Vector4 padding;
    public Align align = Align.TopLeft;

    public abstract float PreferredWidth { get; }
    public abstract float PreferredHeight(float width);
    public abstract void Arrange(Rect rect);

    protected void Collect()
    {
        Items.Clear();
        for (var i = 0; i < Node.Children.Count; i++)
            if (Node.Children[i] is var child && child && child.Active && child.Get<LayoutElement>() is not { Enabled: true, ignored: true }) Items.Add(child.GetOrAdd<Rect>());
    }

    protected static float Share(Rect item) => item.Node.Get<LayoutElement>()?.share ?? 1;
}
