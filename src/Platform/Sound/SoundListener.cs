namespace Skarn.Platform;

/// <summary>The ears of the scene: sounds with a place are heard from its node. Without any, all sound as if they were near.</summary>
public sealed class SoundListener : Component
{
    protected internal override void OnEnabled() => SoundOutput.Current.Listeners.Add(this);
    protected internal override void OnDisabled() => SoundOutput.Current.Listeners.Remove(this);
}
