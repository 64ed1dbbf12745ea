using System.Numerics;

namespace Skarn.Platform;

/// <summary>
/// Brings all rectangles up to date and lets groups arrange their children, from the top down. The loop does this in every
/// frame; code that needs sizes in between calls <see cref="Run"/> for everything or <see cref="Refresh"/> for one part.
/// What a group has placed out of sight gets no further, so a long list costs what is seen of it; <see cref="Refresh"/> reaches it.
/// </summary>
public static class Layout
{
    /// <summary>All canvases, at once.</summary>
    public static void Run()
    {
        GlyphAtlas.Tidy();
        var canvases = SceneView.Current.Canvases;
        for (var i = 0; i < canvases.Count; i++)
        {
            if (canvases[i] is not Canvas canvas) continue;
            canvas.Place();
            Refresh(canvas.rect);
        }
    }

    /// <summary>One rectangle and all below it, at once.</summary>
    public static void Refresh(Rect rect)
    {
        rect.Update();
        Arrange(rect.Node, rect, null);
    }

    /// <summary>The window is what clip areas above leave to be seen, in the parent's space; none when everything is.</summary>
    static void Arrange(Node node, Rect? rect, Area? window)
    {
        if (!node || !node.ActiveInTree) return;
        List<Node>? shown = null;
        if (rect is null)
        {
            window = null;
        }
        else
        {
            rect.Follow();
            var components = node.Components;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is SizeFitter { Running: true } fitter) fitter.Fit(rect);
            // Only now: a new size may have moved it.
            window = WindowOf(node, window);
            for (var i = 0; i < components.Count; i++)
            {
                if (!components[i].Running) continue;
                if (components[i] is ClipArea) window = window?.Intersect(rect.area) ?? rect.area;
                if (components[i] is not IArranger arranger) continue;
                arranger.Arrange(rect);
                if (arranger is LayoutGroup group && window is { } seen) shown = group.FindShown(seen);
            }
        }
        node.ShowOnly(shown);
        var children = node.ShownChildren;
        for (var i = 0; i < children.Count; i++) Arrange(children[i], children[i].Get<Rect>(), window);
    }

    static Area? WindowOf(Node node, Area? window) =>
        window is { } seen && node.LocalScale == Vector3.One && node.LocalRotation.IsIdentity
            ? seen with { X = seen.X - node.LocalPosition.X, Y = seen.Y - node.LocalPosition.Y }
            : null;

    /// <summary>The width that the node's contents ask for; its own one when they ask for none.</summary>
    public static float PreferredWidth(Rect rect)
    {
        var limits = rect.Node.Get<LayoutElement>();
        var wanted = limits is { Running: true, width: >= 0 } ? limits.width : Sizer(rect)?.PreferredWidth ?? rect.size.X;
        return limits is { Running: true } ? Math.Clamp(wanted, limits.minWidth, limits.maxWidth) : wanted;
    }

    /// <summary>The height that the node's contents ask for when they are this wide.</summary>
    public static float PreferredHeight(Rect rect, float width)
    {
        var limits = rect.Node.Get<LayoutElement>();
        var wanted = limits is { Running: true, height: >= 0 } ? limits.height : Sizer(rect)?.PreferredHeight(width) ?? rect.size.Y;
        return limits is { Running: true } ? Math.Clamp(wanted, limits.minHeight, limits.maxHeight) : wanted;
    }

    // A group speaks for the node, whatever picture lies behind its children.
    static ISized? Sizer(Rect rect)
    {
        ISized? found = null;
        for (var i = 0; i < rect.Node.Components.Count; i++)
        {
            var component = rect.Node.Components[i];
            if (component is LayoutGroup { Running: true } group) return group;
            if (component is ISized sized && component.Running) found ??= sized;
        }
        return found;
    }
}
