/*
 * Loads a panel template once, clones it and keeps the clone across scenes. In each frame the
 * panel looks for a press and plays an effect node at that place. A node whose director stops is
 * switched off and put in a pool, from which the next tap takes it before a new one is cloned.
 * Enable and Disable work on a static flag.
 */
namespace Skarn.Client;

/// <summary>Plays a little effect wherever the player taps, except in battles.</summary>
public sealed class TouchEffectPanel : Component
{
    static bool m_Enable = true;

    static TouchEffectPanel() => Application.Ended += static () => (loaded, m_Enable) = (false, true);

    readonly Stack<Node> m_Pools = new();

    /// <summary>One effect, with the director that plays it.</summary>
    public Node effect = null!;
    public Canvas canvas = null!;

    public static bool loaded { get; private set; }

    public static void Enable() => m_Enable = true;
    public static void Disable() => m_Enable = false;

    /// <summary>
    /// A failed load leaves loaded false, so a later call tries again; after a success the call has
    /// nothing to do.
    /// </summary>
    public static Steps LoadDatabase() => loaded ? ContentTables.Nothing() : ContentTables.Load<Template>("toucheffectpanel", "TouchEffectPanel", static template =>
    {
        if (template == null)
        {
            Logger.Error("There is no TouchEffectPanel");
            return;
        }
        var panel = template.Clone();
        panel.Name = template.Name;
        panel.KeepAcrossScenes();
        loaded = true;
        Logger.Debug("装载 TouchEffectPanel");
    });

    protected override void OnFrame()
    {
        canvas.camera = WindowDatabase.uiCamera;
        if (m_Enable && Input.MousePressed) PlayEffect();
    }

    public void PlayEffect()
    {
        // Asked first, so that a press with no place on the canvas takes no node from the pool.
        if (!canvas.rect.ScreenToLocal(Input.MousePosition, out var point)) return;
        var instance = GetInstance();
        instance.Get<Rect>()!.anchoredPosition = point;
        instance.Active = true;
        if (instance.Get<Director>() is not { } director) return;
        director.Stopped += OnPlayStop;
        director.Play();
    }

    public Node GetInstance() => m_Pools.TryPop(out var idle) ? idle : effect.Clone(canvas.Node);

    public void OnPlayStop(Director director)
    {
        // PlayEffect subscribes anew for every play. Without this a reused node would be pushed
        // more than once after one stop, and two taps could then share it.
        director.Stopped -= OnPlayStop;
        director.Node.Active = false;
        m_Pools.Push(director.Node);
    }
}
