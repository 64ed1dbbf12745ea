namespace Skarn.Client;

/// <summary>How long the wheel of a battle's scene turns, in seconds of the battle. Drives it.</summary>
public sealed class TurntableSetting : Component
{
    /// <summary>At full speed, then on the lap on which it stops.</summary>
    public float turnAroundTime = 3, lastLapTime = 1;

    protected override void OnCreated() => TurntableManager.Register(this);
    protected override void OnFrame() => TurntableManager.Update();
    protected override void OnDestroyed() => TurntableManager.Release(this);
}
