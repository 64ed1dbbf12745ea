namespace Skarn.Client;

/// <summary>Plays one fixed clip from a source that the timeline refers to by name.</summary>
public sealed class AudioPlayOnShotAsset : TimelineClip
{
    public string audioSourceRef = "";
    public SoundClip? clip;

    protected override ClipBehaviour? CreateBehaviour(Director director) =>
        clip != null && director.Resolve<SoundSource>(audioSourceRef) is { } source ? new AudioPlayOnShotBehaviour(source, clip) : null;

    sealed class AudioPlayOnShotBehaviour(SoundSource audioSource, SoundClip clip) : ClipBehaviour
    {
        protected override void OnClipStarted() => audioSource.PlayOnce(clip);
    }
}
