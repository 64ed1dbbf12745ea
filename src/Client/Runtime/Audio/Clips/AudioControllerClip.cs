namespace Skarn.Client;

/// <summary>Plays a sound of the scene through the controller that its track is bound to.</summary>
public sealed class AudioControllerClip : TimelineClip
{
    public string key = "";
    public bool repeat;

    protected override ClipBehaviour? CreateBehaviour(Director director) => key == "" ? null : new AudioControllerBehaviour(this);

    sealed class AudioControllerBehaviour(AudioControllerClip clip) : ClipBehaviour
    {
        bool firstFrame = true;

        // Not when the clip starts: something may be bound only later.
        protected override void OnFrame(object? bound, PlayingClip playing)
        {
            if (!firstFrame || bound is not AudioController controller) return;
            firstFrame = false;
            controller.PlayAudio(clip.key, clip.repeat);
        }
    }
}

public sealed class AudioControllerTrack : TimelineTrack
{
    public override Type OutputType => typeof(AudioController);
}
