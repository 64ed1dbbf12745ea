/*
 * Turns a timeline clip into one UI sound: with a key set, its behaviour asks UIAudioManager for
 * that sound when the clip starts.
 */
namespace Skarn.Client;

/// <summary>Plays a sound of the UI.</summary>
public sealed class UIAudioPlayableAsset : TimelineClip
{
    public string key = "";

    protected override ClipBehaviour? CreateBehaviour(Director director) => key == "" ? null : new UIAudioPlayableBehaviour(key);

    sealed class UIAudioPlayableBehaviour(string key) : ClipBehaviour
    {
        protected override void OnClipStarted() => UIAudioManager.current.Play(key);
    }
}

public sealed class UIAudioPlayableTrack : TimelineTrack;
