namespace Skarn.Client;

public sealed class ActivePlayableTrack : TimelineTrack
{
    public override Type OutputType => typeof(Node);
}

/// <summary>Switches a part of the model, or all of it.</summary>
public abstract class SwitchPartClip(bool active) : TimelineClip
{
    /// <summary>By <see cref="PartList"/>; empty for the whole.</summary>
    public string partName = "";

    /// <summary>At the clip's end it is as it was.</summary>
    public bool restoreOnStop;

    protected override ClipBehaviour CreateBehaviour(Director director) => new SwitchPartBehaviour(this, active);

    sealed class SwitchPartBehaviour(SwitchPartClip clip, bool active) : FirstFrameBehaviour
    {
        Node? gameObject;
        bool oldActive;

        protected override void OnFirstFrame(object? bound, PlayingClip playing)
        {
            gameObject = bound as Node;
            if (clip.partName != "") gameObject = gameObject?.Get<PartList>()?.GetPart(clip.partName);
            if (!gameObject) return;
            oldActive = gameObject.Active;
            gameObject.Active = active;
        }

        protected override void OnClipStopped()
        {
            if (clip.restoreOnStop && gameObject) gameObject.Active = oldActive;
        }
    }
}

public sealed class ActivePlayableAsset() : SwitchPartClip(active: true);

public sealed class DeactivePlayableAsset() : SwitchPartClip(active: false);
