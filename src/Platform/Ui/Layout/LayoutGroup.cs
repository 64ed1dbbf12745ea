using System.Numerics;

namespace Skarn.Platform;

/// <summary>Arranges the active children of its node in their order.</summary>
public abstract class LayoutGroup : Component, ISized, IArranger
{
    List<Node> _shown = [], _shownBefore = [];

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
        // Sizes of items follow from it.
        Node.Get<Rect>()?.Update();
        var children = Node.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i] is var child && child && child.Active && child.Get<LayoutElement>() is not { Enabled: true, ignored: true }) Items.Add(child.GetOrAdd<Rect>());
    }

    /// <summary>The children of which anything may be seen through a window in the group's own space.</summary>
    internal List<Node> FindShown(Area window)
    {
        // Outlines, badges and springing things reach over their rectangle.
        const float reach = 60;
        (_shown, _shownBefore) = (_shownBefore, _shown);
        _shown.Clear();
        var next = 0;
        for (var i = 0; i < Node.Children.Count; i++)
        {
            var child = Node.Children[i];
            if (!child || !child.Active) continue;
            var arranged = next < Items.Count && Items[next].Node == child;
            if (!arranged || Items[next++].Touches(window, reach)) _shown.Add(child);
        }
        foreach (var child in _shownBefore)
            if (!_shown.Contains(child)) ForgetTexts(child);
        return _shown;
    }

    /// <summary>Texts that come into sight take the memory of those that leave: scrolling needs no more.</summary>
    static void ForgetTexts(Node node)
    {
        for (var i = 0; i < node.Components.Count; i++) (node.Components[i] as Label)?.Forget();
        for (var i = 0; i < node.Children.Count; i++) ForgetTexts(node.Children[i]);
    }

    protected static float Share(Rect item) => item.Node.Get<LayoutElement>()?.share ?? 1;
}
