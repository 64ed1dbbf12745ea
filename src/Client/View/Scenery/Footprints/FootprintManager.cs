/*
 * Holds one FootprintController for each usable kind of print in the database and lets each of
 * them age and draw its prints every frame. CreateFootprint is the static way in: it finds the
 * manager through current, leaves out hidden walkers and hands the place to the controller of the
 * key. Without a manager, or with an unknown key, it does nothing.
 */
using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Shows where heroes have walked.</summary>
public sealed class FootprintManager : Component
{
    static FootprintManager? s_current;

    public FootprintDatabase? database;

    readonly Dictionary<string, FootprintController> m_controllers = [];

    public static FootprintManager? current => s_current ? s_current : null;

    protected override void OnCreated()
    {
        if (database == null)
        {
            Enabled = false;
            return;
        }
        s_current = this;
        foreach (var item in database.items)
            if (!item.IsNull) m_controllers[item.key] = new(item);
        if (SimClientManager.Instance is not { } battle) return;
        battle.onStop += OnClear;
        battle.onPause += OnClear;
    }

    protected override void OnDestroyed()
    {
        if (SimClientManager.Instance is not { } battle) return;
        battle.onStop -= OnClear;
        battle.onPause -= OnClear;
    }

    public FootprintController? GetController(string key) => m_controllers.GetValueOrDefault(key);

    /// <summary>Leaves a print of the model that stands there.</summary>
    public static void CreateFootprint(Node go, string key, Vector3 position, Quaternion rotation)
    {
        // A walker whose grassId is 3 leaves a print if the local player's is 3 too, but none if
        // that is 5 or -1. If either cannot be read, the walker does not count as hidden.
        if (current is { } view && !IsHidden(go)) view.GetController(key)?.Create(position, rotation);
    }

    /// <summary>Prints must not lead to those who hide in other grass than the local player.</summary>
    static bool IsHidden(Node go) =>
        VisualManager.GetClientObject(go)?.QueryAttr(Attr.grassId) is { } grass && (int)grass != -1
        && SimClient.Instance?.mainPlayer?.QueryAttr(Attr.grassId) is { } own && (int)own != (int)grass;

    protected override void OnFrame()
    {
        foreach (var controller in m_controllers.Values) controller.OnUpdate();
    }

    void OnClear() => m_controllers.Clear();
}
