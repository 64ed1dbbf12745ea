namespace Skarn.Client;

/// <summary>Plays an effect's sound where a node is that the timeline refers to by name.</summary>
public sealed class EffectAudioPlayableAsset : TimelineClip
{
    public string key = "";
    public string transformRef = "";

    protected override ClipBehaviour? CreateBehaviour(Director director) =>
        key != "" && director.Resolve<Node>(transformRef) is { } target ? new EffectAudioPlayableBehaviour(key, target) : null;

    sealed class EffectAudioPlayableBehaviour(string key, Node target) : ClipBehaviour
    {
        protected override void OnClipStarted()
        {
            if (EffectAudioManager.current is not { } manager || !target) return;
            if (manager.GetIsSyncPos(key)) manager.Play(key, target);
            else manager.Play(key, target.Position, target.Rotation);
        }
    }
}

/// <summary>Also for clips of the class <see cref="AudioPlayOnShotAsset"/>.</summary>
public sealed class EffectAudioPlayableTrack : TimelineTrack;
