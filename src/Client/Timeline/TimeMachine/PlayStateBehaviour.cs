namespace Skarn.Client;

/// <summary>Beside a director: says which stretch of its timeline is played, see <see cref="PlayStateTimeMachineTrack"/>.</summary>
public sealed class PlayStateBehaviour : Component
{
    public int state;

    public Director? director { get; private set; }

    protected override void OnCreated() => director = Get<Director>();
}
