namespace Skarn.Client;

/// <summary>Sounds whenever it is switched on.</summary>
public sealed class UIAudioOnEnable : Component
{
    public string key = "";

    protected override void OnEnabled() => UIAudioManager.current.Play(key);
}
