/*
 * Clips for what the camera follows, how much it sees and how it shakes. Following and shaking
 * resolve their reference when the behaviour is created, give no behaviour if it leads nowhere,
 * and act at each clip start without undoing anything at the end. The size clip waits for its
 * first frame instead, because only the bound node tells whether the local player is concerned.
 */
namespace Skarn.Client;

/// <summary>Lets the camera follow something else from now on, with the player's ears.</summary>
public sealed class CameraControlClip : TimelineClip
{
    public string targetRef = "";

    protected override ClipBehaviour? CreateBehaviour(Director director) => director.Resolve<Node>(targetRef) is { } target ? new CameraControlBehaviour(target) : null;

    sealed class CameraControlBehaviour(Node target) : ClipBehaviour
    {
        protected override void OnClipStarted()
        {
            CameraController.SetCameraFollowTarget(target);
            CameraController.SetCustomAudioListener(target);
        }
    }
}

public sealed class CameraControlTrack : TimelineTrack
{
    public override Type OutputType => typeof(Node);
}

/// <summary>Brings the local player's view nearer or further away until the timeline ends. Others' skills change nothing.</summary>
public sealed class CameraLenClip : TimelineClip
{
    /// <summary>Half the height of the view.</summary>
    public float lenSize;

    // Seconds there and back.
    public float setDuration;
    public float resetDuration;

    protected override ClipBehaviour CreateBehaviour(Director director) => new CameraLenBehaviour(this);

    sealed class CameraLenBehaviour(CameraLenClip clip) : FirstFrameBehaviour
    {
        Node? m_gameObject;

        protected override void OnFirstFrame(object? bound, PlayingClip playing)
        {
            m_gameObject = bound as Node;
            if (IsLocalPlayer()) CameraController.SizeLen(clip.lenSize, clip.setDuration);
        }

        /// <summary>
        /// Tied to the graph, not the clip, so the size outlasts the clip.
        /// </summary>
        protected override void OnGraphStopped()
        {
            // Has to precede the clearing below, since the check reads the node. If no frame ever
            // ran, the node is null and nothing is reset.
            if (IsLocalPlayer()) CameraController.ResetLenSize(clip.resetDuration);
            m_gameObject = null;
        }

        /// <summary>
        /// False too when the bound object is no node or carries no IPlayerIDCheck.
        /// </summary>
        bool IsLocalPlayer() => m_gameObject?.Get<IPlayerIDCheck>()?.IsLocalPlayer() == true;
    }
}

public sealed class CameraShakeClip : TimelineClip
{
    public string impulseSourceRef = "";

    protected override ClipBehaviour? CreateBehaviour(Director director) => director.Resolve<ImpulseSource>(impulseSourceRef) is { } source ? new CameraShakeBehaviour(source) : null;

    sealed class CameraShakeBehaviour(ImpulseSource source) : ClipBehaviour
    {
        protected override void OnClipStarted() => source.GenerateImpulse();
    }
}
