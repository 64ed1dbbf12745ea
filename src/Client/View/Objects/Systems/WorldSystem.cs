namespace Skarn.Client;

/// <summary>A subject of the battle's view: follows the battle's events, and works in one of the passes of its <see cref="World"/>.</summary>
public abstract class WorldSystem
{
    public enum UpdateType { EveryFrame, AfterFrame, FixedStep }

    public UpdateType updateType { get; protected set; }

    /// <summary>From its creation until <see cref="OnReady"/> has run.</summary>
    public bool loading { get; internal set; }

    /// <summary>Whether it works at all. It may change at any time, as may the next.</summary>
    public virtual bool enabled { get; set; }
    public virtual bool ready { get; set; }

    /// <summary>The systems before it are there already.</summary>
    public virtual void OnCreate()
    {
        enabled = false;
        ready = true;
    }

    /// <summary>Once, in the first frame in which it is ready.</summary>
    public virtual void OnReady() { }
    public virtual void OnUpdate() { }
    public virtual void OnDestroy() { }
}
