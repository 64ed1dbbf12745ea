namespace Skarn.Client;

/// <summary>
/// Is held while the player speaks. It only shows that: what records, and raises <see cref="onVoiceRecorded"/>, has to be added where there is
/// a microphone.
/// </summary>
public sealed class MicroPhoneButton : Component, IPointerDown, IPointerUp, IPointerExit
{
    public VoiceRecordingTipsWindow voiceRecordingTips = null!;
    /// <summary>The number under which a recording is kept, and its length in seconds.</summary>
    public EventList<(int Id, float Seconds)> onVoiceRecorded = new();

    public bool realTimeVoice { get; set; }

    public void OnPointerDown(PointerEvent pointer) => voiceRecordingTips.Node.Active = true;
    public void OnPointerUp(PointerEvent pointer) => voiceRecordingTips.Node.Active = false;
    public void OnPointerExit(PointerEvent pointer) => voiceRecordingTips.Node.Active = false;
}
