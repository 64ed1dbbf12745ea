namespace Skarn.Client;

/// <summary>Changes the music.</summary>
public sealed class MusicPlayableAsset : TimelineClip
{
    /// <summary>The key of the piece.</summary>
    public string clip = "";
    /// <summary>How much of the volume changes in a second.</summary>
    public float crossFadeRate = 1.5f;
    public bool loop = true;

    protected override ClipBehaviour CreateBehaviour(Director director) => new MusicPlayableBehaviour(this);

    sealed class MusicPlayableBehaviour(MusicPlayableAsset asset) : ClipBehaviour
    {
        protected override void OnClipStarted() => MusicManager.current.Play(asset.clip, asset.crossFadeRate, asset.loop);
    }
}

public sealed class MusicPlayableTrack : TimelineTrack;
