/*
 * The clips here place a node between a start and a target by the clip's progress, through the
 * Move they share. They differ in when they read the two ends: once at the start, the target anew
 * each frame, or both anew each frame. The position comes from the ends and the progress, not from
 * the previous step, so the frame rate does not alter where the node is at a given progress.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>Moves something along a straight line in the time of the clip.</summary>
public abstract class MoveClip : TimelineClip
{
    /// <summary>It keeps looking where it looked; else it looks ahead.</summary>
    public bool constrainRotation;

    /// <summary>
    /// The view direction runs from "from" to the new position. Callers pass the mover's position
    /// before the step to look along that step, or the source to look along the whole line.
    /// </summary>
    private protected void Move(Node mover, Vector3 from, Vector3 source, Vector3 target, float progress)
    {
        mover.Position = Vector3.Lerp(source, target, progress);
        if (!constrainRotation) LookAlong(mover, mover.Position - from);
    }

    internal static void LookAlong(Node node, Vector3 way)
    {
        // Without a direction the rotation stays, as at progress 0, when the node still stands at
        // its source.
        if (way == Vector3.Zero) return;
        const float degrees = 180 / MathF.PI;
        // Pitch, then yaw, in degrees: a way of (1, 0, 1) gives 0 and 45, straight up (0, 1, 0)
        // gives -90 and 0.
        node.Rotation = Angles.ToRotation(new(-MathF.Atan2(way.Y, MathF.Sqrt(way.X * way.X + way.Z * way.Z)) * degrees, MathF.Atan2(way.X, way.Z) * degrees, 0));
    }
}

/// <summary>Moves what plays the timeline to the point of its <see cref="PositionTarget"/>.</summary>
public sealed class MoveToTargetPlayableClip : MoveClip
{
    protected override ClipBehaviour CreateBehaviour(Director director) => new MoveToTargetPlayableBehaviour(this, director.Node);

    sealed class MoveToTargetPlayableBehaviour(MoveToTargetPlayableClip clip, Node mover) : ClipBehaviour
    {
        Vector3 source;
        Vector3? destion;

        /// <summary>
        /// Both ends are fixed here. With no PositionTarget the destination is null and the clip
        /// moves nothing.
        /// </summary>
        protected override void OnClipStarted() => (source, destion) = (mover.Position, mover.Get<PositionTarget>()?.destion);

        protected override void OnFrame(object? bound, PlayingClip playing)
        {
            if (destion is { } target && mover) clip.Move(mover, mover.Position, source, target, playing.Progress);
        }

        protected override void OnClipStopped()
        {
            // The last frame may fall short of progress 1; this closes the gap.
            if (destion is { } target && mover) mover.Position = target;
        }
    }
}

/// <summary>Moves what plays the timeline after something else.</summary>
public sealed class MoveToTargetObjectPlayableClip : MoveClip
{
    /// <summary>Where it begins; without one, where it is.</summary>
    public string sourceRef = "";
    public string targetRef = "";

    protected override ClipBehaviour? CreateBehaviour(Director director) =>
        director.Resolve<Node>(targetRef) is { } target ? new MoveToTargetObjectPlayableBehaviour(this, director.Node, director.Resolve<Node>(sourceRef), target) : null;

    sealed class MoveToTargetObjectPlayableBehaviour(MoveToTargetObjectPlayableClip clip, Node owner, Node? source, Node target) : ClipBehaviour
    {
        Vector3 sourcePosition, targetPosition;

        /// <summary>
        /// A source only lends its position: the owner is what moves, and it jumps there on the
        /// first frame.
        /// </summary>
        protected override void OnClipStarted() => (sourcePosition, targetPosition) = ((source ?? owner).Position, target.Position);

        protected override void OnFrame(object? bound, PlayingClip playing)
        {
            // If the target is gone, its last known position remains the goal.
            if (target) targetPosition = target.Position;
            if (owner) clip.Move(owner, owner.Position, sourcePosition, targetPosition, playing.Progress);
        }
    }
}

/// <summary>Carries one thing along the line between two others, however these move.</summary>
public sealed class MoveToTargetPointPlayableClip : MoveClip
{
    public string moverRef = "";
    public string sourceRef = "";
    public string targetRef = "";

    protected override ClipBehaviour? CreateBehaviour(Director director) =>
        director.Resolve<Node>(moverRef) is { } mover && director.Resolve<Node>(sourceRef) is { } source && director.Resolve<Node>(targetRef) is { } target
            ? new MoveToTargetPointPlayableBehaviour(this, mover, source, target) : null;

    sealed class MoveToTargetPointPlayableBehaviour(MoveToTargetPointPlayableClip clip, Node mover, Node source, Node target) : ClipBehaviour
    {
        protected override void OnFrame(object? bound, PlayingClip playing)
        {
            if (mover && source && target) clip.Move(mover, source.Position, source.Position, target.Position, playing.Progress);
        }
    }
}
