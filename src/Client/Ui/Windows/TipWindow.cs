/*
 * Shows one of several tooltip panels beside a position in the world. OnCreated hides the panels
 * and indexes them by key. The static ShowTip overloads open the window through WindowDatabase,
 * and the callback fills the chosen panel and places it. OnClose hides them all, so that the next
 * opening starts with none visible.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>Explains the thing under the player's finger, beside it: <c>TipWindow.ShowTip("item", Node, item)</c>. Any tap closes it.</summary>
public sealed class TipWindow : Window, IPointerClick
{
    /// <summary>Between the thing and its tooltip.</summary>
    const float Gap = 50;

    readonly Dictionary<string, TipWindowController> m_controllerDict = [];

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var controller in Node.GetAllBelow<TipWindowController>(includeInactive: true))
        {
            controller.Visible = false;
            m_controllerDict[controller.key] = controller;
        }
    }

    public static void ShowTip(string style, Node? transform, IDescribable? desc)
    {
        if (style == "" || !transform || desc == null) return;
        // Read before the callback, which then does not depend on the node still being there.
        var position = transform.Position;
        WindowDatabase.ShowWindow<TipWindow>(window => window.ShowTip(window.GetController(style), desc, position));
    }

    public static void ShowTip(TipWindowController? controller, Vector3 position, IDescribable? desc)
    {
        if (!controller || desc == null) return;
        WindowDatabase.ShowWindow<TipWindow>(window =>
        {
            if (controller) window.ShowTip(controller, desc, position);
            else CloseTip();
        });
    }

    void ShowTip(TipWindowController? controller, IDescribable desc, Vector3 position)
    {
        if (!controller) return;
        controller.Visible = true;
        controller.title = desc.GetTitle();
        controller.icon = desc.GetIcon();
        controller.content = desc.GetDescription();
        // After the texts and before the placing: the fit changes the panel's size, which
        // SetWorldPosition reads.
        controller.GetContentSizeFitter()?.Fit();
        SetWorldPosition(controller.window, position);
    }

    public static void CloseTip() => WindowDatabase.CloseWindow<TipWindow>();

    public TipWindowController? GetController(string key) => m_controllerDict.GetValueOrDefault(key);

    public void OnPointerClick(PointerEvent pointer) => CloseTip();

    protected override void OnClose()
    {
        foreach (var controller in m_controllerDict.Values) controller.Visible = false;
    }

    /// <summary>Puts a panel beside a place in the world: above it, else where there is room, and always inside the window.</summary>
    public void SetWorldPosition(Rect? panel, Vector3 position)
    {
        if (!panel) return;
        var screen = camera.WorldToScreen(position);
        rectTransform.ScreenToLocal(new(screen.X, screen.Y), out var point);
        var (bounds, half) = (rectTransform.area, panel.size / 2);
        panel.Node.Position = rectTransform.ToWorld(Inside(Beside()));

        Vector2 Beside()
        {
            var away = half + new Vector2(Gap);
            // The place is the panel's centre. At a height of 200, half is 100 and away 150: from
            // a point at Y 0 the panel spans 50 to 250, so it fits above if Top is at least 250.
            // Below is the last choice and is not tested, as Inside corrects it.
            if (point.Y + away.Y + half.Y <= bounds.Top) return point + new Vector2(0, away.Y);
            if (point.X - away.X - half.X >= bounds.X) return point - new Vector2(away.X, 0);
            if (point.X + away.X + half.X <= bounds.Right) return point + new Vector2(away.X, 0);
            return point - new Vector2(0, away.Y);
        }

        // A panel that is too large sticks out on both sides alike.
        Vector2 Inside(Vector2 place)
        {
            // How far the panel sticks out at the left and bottom; high is the same for the right
            // and top, and both are zero when it fits. With Right 500, half 100 and place 450,
            // high is 50 and the centre moves to 400.
            var low = Vector2.Max(default, new Vector2(bounds.X, bounds.Y) - (place - half));
            var high = Vector2.Max(default, place + half - new Vector2(bounds.Right, bounds.Top));
            return place + low - high;
        }
    }
}
