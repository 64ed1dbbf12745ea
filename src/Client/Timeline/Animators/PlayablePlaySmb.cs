namespace Skarn.Client;

/// <summary>Plays a timeline on the model.</summary>
public sealed class PlayablePlaySmb : BaseSmb
{
    public string playableName = "";

    protected override void Run(Animator animator) => PlayablePlayMessage.Play(sceneObject, playableName);
}
