using System.Numerics;

namespace Skarn.Client;

/// <summary>Something of the battle that has a model while it is in view. The model stays for some seconds after it has left the view.</summary>
public abstract class ViewItem(ClientObject obj, Action<int, Node?> setGameObject)
{
    public readonly int id = obj.visualID;

    /// <summary>Where it was when it appeared.</summary>
    public readonly Vector3 position = UtilFunc.ToVector3(obj.position);

    /// <summary>Degrees; with it the next model is made.</summary>
    public float angle = obj.angle;

    /// <summary>The model's root.</summary>
    public Node? instance;
    public bool lastInView, inView;

    /// <summary>Seconds.</summary>
    public float outViewTime;

    public virtual void Update()
    {
        inView = VisualManager.CheckInView(id, 0);
        if (inView != lastInView)
        {
            outViewTime = 0;
            lastInView = inView;
            if (inView) OnCreateInstance();
        }
        else if (!inView)
        {
            outViewTime += Time.Delta;
            if (outViewTime > VisualManager.kOutViewMaxTime) OnDestroyInstance();
        }
    }

    public abstract void OnCreateInstance();
    /// <summary>The model goes home to its pool.</summary>
    public virtual void OnDestroyInstance()
    {
        if (!instance) return;
        instance.Active = false;
        instance = null;
        setGameObject(id, null);
    }

    private protected static Quaternion Heading(float angle) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(angle));

    /// <summary>Where it stands now.</summary>
    public Vector3 shownPosition => TransformManager.current?.QueryPosition(id, position) ?? position;
}
