namespace Skarn.Client;

public sealed class SwitchImageTrack : TimelineTrack
{
    public override Type OutputType => typeof(SwitchImage);
}

/// <summary>Shows the sprite of that number; once in a play, also when that goes round and round.</summary>
public sealed class SwitchImageClip : TimelineClip
{
    public int value;

    protected override ClipBehaviour CreateBehaviour(Director director) => new SwitchImageBehaviour(value);

    sealed class SwitchImageBehaviour(int value) : ClipBehaviour
    {
        bool firstFrame = true;

        protected override void OnFrame(object? bound, PlayingClip clip)
        {
            if (firstFrame) (bound as SwitchImage)?.Value = value;
            firstFrame = false;
        }
    }
}
