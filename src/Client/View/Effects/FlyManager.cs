using System.Numerics;

namespace Skarn.Client;

/// <summary>
/// Flies models to where the simulation sends them, at the height at which they began. Only who was added is moved; bullets, the only
/// ones that the simulation lets fly, are shown by the <see cref="BulletManager"/>.
/// </summary>
public sealed class FlyManager : WorldSystem
{
    readonly Dictionary<int, FlyComponent> m_componentDict = [];

    public sealed class FlyComponent(int id, Vector3 position)
    {
        public readonly int id = id;
        public bool isFlying;

        /// <summary>Seconds.</summary>
        public float flyTime, flyElapsed;
        public Vector3 flyDest;

        /// <summary>Where it rests, or where its flight began.</summary>
        public Vector3 stopPos = position;
        public Vector3 position = position;
        public Node? transform;
        public ClientObject? clientObj;

        public void Place()
        {
            if (transform) transform.Position = position;
        }
    }

    public static FlyManager? current => World.GetCurrentSystem<FlyManager>();

    public override void OnCreate() => enabled = ready = true;

    public FlyComponent? GetItem(int id) => m_componentDict.GetValueOrDefault(id);

    public void AddComponent(int id, Vector3 position) => m_componentDict[id] = new(id, position);

    public void RemoveComponent(int id) => m_componentDict.Remove(id);

    public void SetComponentClientObject(int id, ClientObject? clientObj) => GetItem(id)?.clientObj = clientObj;

    public void SetComponentTransform(int id, Node? transform)
    {
        if (GetItem(id) is not { } component) return;
        component.transform = transform;
        component.Place();
    }

    public void FlyTo(int id, Vector3 dest, float time)
    {
        if (GetItem(id) is not { } component) return;
        if (component is { clientObj: { } obj, transform: { } model } && model && SimClientManager.IsFarBehind(obj, model))
            component.stopPos = component.position = UtilFunc.ToVector3(obj.position);
        (component.flyDest, component.flyTime, component.flyElapsed) = (dest, time, 0);
        component.isFlying = component.stopPos != dest;
    }

    public void StopFly(int id, Vector3 dest)
    {
        if (GetItem(id) is not { } component) return;
        component.position = dest;
        Stop(id);
    }

    /// <summary>It rests where it is.</summary>
    public void Stop(int id)
    {
        if (GetItem(id) is not { } component) return;
        component.isFlying = false;
        component.stopPos = component.position;
        component.Place();
    }

    public override void OnUpdate()
    {
        foreach (var component in m_componentDict.Values) UpdateFly(component, Time.Delta);
    }

    static void UpdateFly(FlyComponent component, float delta)
    {
        if (!component.isFlying) return;
        component.flyDest.Y = component.stopPos.Y;
        component.flyElapsed += delta;
        component.position = component.flyElapsed < component.flyTime
            ? Vector3.Lerp(component.stopPos, component.flyDest, component.flyElapsed / component.flyTime)
            : component.flyDest;
        component.isFlying = component.flyElapsed < component.flyTime;
        if (!component.isFlying) component.stopPos = component.flyDest;
        component.Place();
    }
}
