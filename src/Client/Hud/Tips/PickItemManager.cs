/*
 * Keeps one bar in the scene for each pick-up in progress, cloned from a template. OnAfterFrame
 * moves each bar to its thing and turns it as the camera is turned. A bar goes when CloseProgress
 * asks for it, when its thing's model is gone, when it has outstayed its time, or when the battle
 * stops or pauses.
 */
namespace Skarn.Client;

/// <summary>Shows over things how far the local player has come with picking them up.</summary>
public sealed class PickItemManager : Component
{
    static PickItemManager? s_current;

    readonly List<(PoolLoan Target, PickItemWindow Window)> m_components = [];

    public PickItemWindow? template;

    /// <summary>None outside battles.</summary>
    public static PickItemManager? current => s_current ? s_current : null;

    protected override void OnCreated()
    {
        if (!template)
        {
            // Without a template s_current stays unset, so whoever goes through current never
            // reaches the clone in ShowProgress.
            Enabled = false;
            return;
        }
        s_current = this;
        if (SimClientManager.Instance is not { } battle) return;
        battle.onStop += Clear;
        battle.onPause += Clear;
    }

    /// <summary>Over the thing with this model, for so many seconds.</summary>
    public void ShowProgress(Node? target, float seconds)
    {
        if (!target) return;
        var window = template!.Node.Clone().Get<PickItemWindow>()!;
        window.Show(seconds);
        m_components.Add((new(target), window));
    }

    public void CloseProgress(Node? target)
    {
        // The newest bar over this model goes first if there are several. A model without one is
        // ignored.
        var index = m_components.FindLastIndex(component => component.Target.Instance == target);
        if (index >= 0) Close(index);
    }

    void Close(int index)
    {
        m_components[index].Window.Node.Destroy();
        m_components.RemoveAt(index);
    }

    public void Clear()
    {
        while (m_components.Count > 0) Close(m_components.Count - 1);
    }

    protected override void OnAfterFrame()
    {
        if (CameraManager.camera is not { } camera) return;
        // From the last to the first, because Close removes the entry at i and moves only those
        // after it, which have had their turn.
        for (var i = m_components.Count - 1; i >= 0; i--)
        {
            var (target, window) = m_components[i];
            if (target.Instance is { } model && !window.needClose) window.OnUpdate(model.Position, camera.Node.Rotation);
            else Close(i);
        }
    }
}
