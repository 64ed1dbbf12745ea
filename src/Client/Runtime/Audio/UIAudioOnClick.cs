namespace Skarn.Client;

/// <summary>Sounds when its element is pressed.</summary>
public sealed class UIAudioOnClick : Component, IPointerDown
{
    public string key = "";

    public void OnPointerDown(PointerEvent pointer) => UIAudioManager.current.Play(key);
}
