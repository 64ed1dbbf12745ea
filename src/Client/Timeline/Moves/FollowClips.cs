using System.Numerics;

namespace Skarn.Client;

/// <summary>Keeps something near a target.</summary>
public sealed class FollowToTargetClip : TimelineClip
{
    public string sourceRef = "";
    public string targetRef = "";

    /// <summary>It rests within this distance.</summary>
    public float range = 500;

    /// <summary>From further away it comes at once, to any side of the target.</summary>
    public float teleportDistance = 1000;
    public float speed = 100;

    protected override ClipBehaviour CreateBehaviour(Director director) => new FollowToTargetBehaviour(this);

    sealed class FollowToTargetBehaviour(FollowToTargetClip clip) : ClipBehaviour
    {
        protected override void OnFrame(object? bound, PlayingClip playing)
        {
            if (Director.Resolve<Node>(clip.sourceRef) is not { } source || Director.Resolve<Node>(clip.targetRef) is not { } target) return;
            var distance = Vector3.Distance(source.Position, target.Position);
            if (distance > clip.teleportDistance)
            {
                var (x, z) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
                source.Position = new(target.Position.X + x * clip.range, source.Position.Y, target.Position.Z + z * clip.range);
            }
            else if (distance > clip.range && AimToTargetClip.Aim(source, target) is { } way)
            {
                source.Position += way * clip.speed * Time.Delta;
            }
        }
    }
}

/// <summary>Lets something look at a target.</summary>
public sealed class AimToTargetClip : TimelineClip
{
    public string sourceRef = "";
    public string targetRef = "";

    protected override ClipBehaviour CreateBehaviour(Director director) => new AimToTargetBehaviour(this);

    /// <summary>Over the ground. Gives the direction; none when one stands upon the other.</summary>
    internal static Vector3? Aim(Node source, Node target)
    {
        var way = (target.Position - source.Position) with { Y = 0 };
        if (way == Vector3.Zero) return null;
        MoveClip.LookAlong(source, way);
        return Vector3.Normalize(way);
    }

    sealed class AimToTargetBehaviour(AimToTargetClip clip) : ClipBehaviour
    {
        protected override void OnFrame(object? bound, PlayingClip playing)
        {
            if (Director.Resolve<Node>(clip.sourceRef) is { } source && Director.Resolve<Node>(clip.targetRef) is { } target) Aim(source, target);
        }
    }
}

/// <summary>Bound by owners that want their things to hang on points of a model.</summary>
public sealed class BindTransformTrack : TimelineTrack
{
    public override Type OutputType => typeof(PointList);
}

public sealed class BindTransformToPointClip : TimelineClip
{
    public PointType point;
    public string transformRef = "";

    /// <summary>It is put there, and stays behind when the point moves.</summary>
    public bool bindOnce;
    public Vector3 posOffset;

    protected override ClipBehaviour CreateBehaviour(Director director) => new BindTransformToPointBehaviour(this);

    sealed class BindTransformToPointBehaviour(BindTransformToPointClip clip) : ClipBehaviour
    {
        Node? m_Transform;
        bool m_FirstFrame;

        protected override void OnClipStarted() => (m_FirstFrame, m_Transform) = (true, Director.Resolve<Node>(clip.transformRef));

        protected override void OnFrame(object? bound, PlayingClip playing)
        {
            if (!m_Transform || bound is not PointList points || (clip.bindOnce && !m_FirstFrame)) return;
            var point = points.GetPointTransform(clip.point);
            (m_Transform.Position, m_Transform.Rotation) = (point.ToWorld(clip.posOffset), point.Rotation);
            m_FirstFrame = false;
        }
    }
}

/// <summary>The model does not turn to where it goes. On a <see cref="TransformPlayableTrack"/>, as is the next.</summary>
public sealed class LockMoveRotateClip : TimelineClip
{
    protected override ClipBehaviour CreateBehaviour(Director director) => new LockBehaviour(static (view, model, locked) => view.SetLockMoveRotate(model, locked));
}

/// <summary>The local player cannot walk.</summary>
public sealed class LockStopMoveClip : TimelineClip
{
    protected override ClipBehaviour CreateBehaviour(Director director) => new LockBehaviour(static (view, model, locked) => view.SetLockStopMove(model, locked));
}

sealed class LockBehaviour(Action<TransformManager, Node, bool> setLock) : ClipBehaviour
{
    Node? m_target;

    protected override void OnFrame(object? bound, PlayingClip clip)
    {
        m_target = bound as Node;
        Lock(true);
    }

    protected override void OnClipStopped() => Lock(false);

    void Lock(bool locked)
    {
        if (m_target && TransformManager.current is { } view) setLock(view, m_target, locked);
    }
}
