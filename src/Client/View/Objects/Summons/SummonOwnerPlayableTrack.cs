namespace Skarn.Client;

/// <summary>Its clips tell a model what to summon, and what the summons are to do.</summary>
public sealed class SummonOwnerPlayableTrack : TimelineTrack
{
    public override Type OutputType => typeof(Node);
}

public sealed class CreateSummonClip : TimelineClip
{
    /// <summary>One of the skin's summonPrefabs.</summary>
    public string key = "";

    /// <summary>How far from the model it appears.</summary>
    public float range = 300;

    /// <summary>It goes when the timeline ends.</summary>
    public bool autoDestroy = true;

    protected override ClipBehaviour? CreateBehaviour(Director director) => key != "" ? new CreateSummonBehaviour(this) : null;

    sealed class CreateSummonBehaviour(CreateSummonClip clip) : FirstFrameBehaviour
    {
        Node? gameObject;

        protected override void OnFirstFrame(object? bound, PlayingClip playing)
        {
            gameObject = bound as Node;
            gameObject?.Send<ISummonHandler>(handler => handler.Create(clip.key, clip.range));
        }

        protected override void OnGraphStopped()
        {
            if (clip.autoDestroy && gameObject) gameObject.Send<ISummonHandler>(handler => handler.Destroy(clip.key));
        }
    }
}

public sealed class CommandSummonClip : TimelineClip
{
    public string key = "";

    /// <summary>The key of a <see cref="SummonCommandClip"/> of the summon's own timeline.</summary>
    public string command = "";

    /// <summary>The reference that leads to whom it is about.</summary>
    public string targetRef = "";

    protected override ClipBehaviour? CreateBehaviour(Director director) =>
        key != "" && command != "" ? new CommandSummonBehaviour(this, director.Resolve<Node>(targetRef)) : null;

    sealed class CommandSummonBehaviour(CommandSummonClip clip, Node? target) : FirstFrameBehaviour
    {
        protected override void OnFirstFrame(object? bound, PlayingClip playing) =>
            (bound as Node)?.Send<ISummonHandler>(handler => handler.Command(clip.key, clip.command, target));
    }
}

public sealed class DestroySummonClip : TimelineClip
{
    public string key = "";

    protected override ClipBehaviour? CreateBehaviour(Director director) => key != "" ? new DestroySummonBehaviour(key) : null;

    sealed class DestroySummonBehaviour(string key) : FirstFrameBehaviour
    {
        protected override void OnFirstFrame(object? bound, PlayingClip playing) => (bound as Node)?.Send<ISummonHandler>(handler => handler.Destroy(key));
    }
}
