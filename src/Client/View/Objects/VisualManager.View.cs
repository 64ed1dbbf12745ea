using System.Numerics;

namespace Skarn.Client;

public static partial class VisualManager
{
    /// <summary>Seconds for which a model may be out of view before it is destroyed.</summary>
    public const float kOutViewMaxTime = 3;

    const float DefaultViewRange = 1000;

    /// <summary>What lies so far outside still counts as seen: it may come in at any moment.</summary>
    const float Margin = 500;

    static readonly List<int> m_ViewerIDs = [];

    /// <summary>How far viewers see.</summary>
    public static float viewRange { get; set; } = DefaultViewRange;

    /// <summary>The battle is seen from where this object is too.</summary>
    public static void AddViewer(int id)
    {
        if (!m_ViewerIDs.Contains(id)) m_ViewerIDs.Add(id);
    }

    /// <summary>The battle is seen from this object alone.</summary>
    public static void ChangeViewID(int id)
    {
        m_ViewerIDs.Clear();
        m_ViewerIDs.Add(id);
    }

    /// <summary>The places of the simulation count, not those of models.</summary>
    public static bool CheckInView(Vector3 pos, float size)
    {
        foreach (var id in m_ViewerIDs)
        {
            if (GetClientObject(id) is { } viewer && Vector3.Distance(UtilFunc.ToVector3(viewer.position), pos) <= viewRange + size + Margin) return true;
        }
        return false;
    }

    /// <summary>The local player is always in view.</summary>
    public static bool CheckInView(int id, float size) =>
        id == localPlayerID || (GetClientObject(id) is { } obj && CheckInView(UtilFunc.ToVector3(obj.position), size));

    /// <summary>Shows or hides the object's model for reasons of the battle.</summary>
    public static void SetLogicVisible(int id, bool visible)
    {
        var data = GetVisible(id);
        data.logicVisible = visible;
        if (data.lastVisible == visible) return;
        data.lastVisible = visible;
        SetVisibleMessage.Trigger(id, visible);
    }

    public static bool QueryObjectVisible(int id) => GetVisible(id).logicVisible;

    /// <summary>False for what is no model of the battle.</summary>
    public static bool QueryObjectVisible(Node? model) => model is not null && GetVisualID(model.Id) is not None and var id && QueryObjectVisible(id);

    static VisibleData GetVisible(int id)
    {
        if (!m_ObjectVisibles.TryGetValue(id, out var data)) m_ObjectVisibles[id] = data = new();
        return data;
    }
}
