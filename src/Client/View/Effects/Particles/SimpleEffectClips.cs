/*
 * Turns timeline clips into requests to SimpleEffectManager for effects of one particle. When a
 * director builds a clip, CreateBehaviour checks the key and resolves the references that the clip
 * needs, and gives null when one is missing. The behaviour later asks the manager, on the first
 * frame for places on a model and at the start for places of the scene. It keeps no id of what it
 * asked for, so nothing here ends an effect together with its clip. Without a current manager the
 * request is lost.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>Its clips make particle effects at the model, or at a place of the scene. What they made outlives them.</summary>
public sealed class SimpleEffectPlayableTrack : TimelineTrack
{
    public override Type OutputType => typeof(Node);
}

/// <summary>Its clips let particle effects fly.</summary>
public sealed class SimpleEffectFlyPlayableTrack : TimelineTrack
{
    public override Type OutputType => typeof(Node);
}

/// <summary>A place for an effect: a reference, or a point of the model that the track is bound to.</summary>
static class EffectPlace
{
    /// <summary>
    /// Null only when the track is bound to no node. A model without a point provider, or whose
    /// provider has no such point, stands in for the point itself.
    /// </summary>
    public static Node? On(object? bound, PointType point) => bound is Node model ? model.Get<IPointProvider>()?.GetPoint(point) ?? model : null;
}

public sealed class SimpleEffectPlayableAsset : TimelineClip
{
    public string key = "";
    public string pointRef = "";

    /// <summary>Takes the point of the model, not the reference.</summary>
    public bool useRuntime;
    public PointType point = PointType.Center;

    /// <summary>It follows the point.</summary>
    public bool hasBindPoint;

    protected override ClipBehaviour? CreateBehaviour(Director director)
    {
        // Resolved now because the behaviour gets no director later. With useRuntime the reference
        // is not looked at, so it may stay unset.
        var fixedPoint = useRuntime ? null : director.Resolve<Node>(pointRef);
        // A point of the model cannot be checked yet: the bound object is known only on the first
        // frame.
        return key != "" && (useRuntime || fixedPoint is not null) ? new SimpleEffectPlayableBehaviour(this, fixedPoint) : null;
    }

    sealed class SimpleEffectPlayableBehaviour(SimpleEffectPlayableAsset clip, Node? fixedPoint) : FirstFrameBehaviour
    {
        protected override void OnFirstFrame(object? bound, PlayingClip playing)
        {
            var model = clip.useRuntime ? bound as Node : null;
            // Visibility is asked by the visual id, which is looked up from the node's id. A fixed
            // reference has no owner, hence ERROR_ID.
            var ownerId = model is null ? SimpleEffectManager.ERROR_ID : VisualManager.GetVisualID(model.Id);
            // With a reference the model is null, so the place falls through to fixedPoint. With
            // useRuntime fixedPoint is null, and a track bound to no node asks with a null point,
            // which the manager drops when its turn comes.
            var point = EffectPlace.On(model, clip.point) ?? fixedPoint;
            if (clip.hasBindPoint) SimpleEffectManager.current?.CreateObjectOn(ownerId, clip.key, point);
            else SimpleEffectManager.current?.CreateObjectPosition(ownerId, clip.key, point);
        }
    }
}

public sealed class SimpleEffectScenePlayableAsset : TimelineClip
{
    public string key = "";
    public Vector3 position;

    /// <summary>Degrees.</summary>
    public Vector3 angle;
    public bool useRotation;

    protected override ClipBehaviour? CreateBehaviour(Director director) => key != "" ? new SimpleEffectScenePlayableBehaviour(this) : null;

    sealed class SimpleEffectScenePlayableBehaviour(SimpleEffectScenePlayableAsset clip) : ClipBehaviour
    {
        /// <summary>
        /// Needs no bound object, so it need not wait for the first frame.
        /// </summary>
        protected override void OnClipStarted()
        {
            // An angle of zero with useRotation still sets a rotation, while without it the
            // particle is emitted with none.
            if (clip.useRotation) SimpleEffectManager.current?.CreateSceneEffect(clip.key, clip.position, Angles.ToRotation(clip.angle));
            else SimpleEffectManager.current?.CreateSceneEffect(clip.key, clip.position);
        }
    }
}

public sealed class SimpleEffectFlyPlayableAsset : TimelineClip
{
    public string key = "";
    public SimpleEffectManager.FlyType flyType;

    /// <summary>Seconds.</summary>
    public float flyTime;
    public string startPointRef = "";
    public string endPointRef = "";

    // Points of the model in place of the references.
    public bool useRuntime_start;
    public PointType startPoint = PointType.Center;
    public bool useRuntime_end;
    public PointType endPoint = PointType.Center;

    protected override ClipBehaviour? CreateBehaviour(Director director)
    {
        var source = useRuntime_start ? null : director.Resolve<Node>(startPointRef);
        var target = useRuntime_end ? null : director.Resolve<Node>(endPointRef);
        // Each end is judged by itself, so a flight may start at a reference and end at a point of
        // the model.
        return key != "" && (useRuntime_start || source is not null) && (useRuntime_end || target is not null) ? new SimpleEffectFlyPlayableBehaviour(this, source, target) : null;
    }

    sealed class SimpleEffectFlyPlayableBehaviour(SimpleEffectFlyPlayableAsset clip, Node? fixedSource, Node? fixedTarget) : FirstFrameBehaviour
    {
        protected override void OnFirstFrame(object? bound, PlayingClip playing)
        {
            var source = clip.useRuntime_start ? EffectPlace.On(bound, clip.startPoint) : fixedSource;
            var target = clip.useRuntime_end ? EffectPlace.On(bound, clip.endPoint) : fixedTarget;
            if (SimpleEffectManager.current is not { } effects || !source || !target) return;
            // A P end is read here and stays as it is now, even if the request waits some frames.
            // An O end is handed over as a node: a source is read when the request is served, a
            // target is followed until the particle reaches it.
            switch (clip.flyType)
            {
                case SimpleEffectManager.FlyType.P2P: effects.CreateFlyP2P(clip.key, source.Position, target.Position, clip.flyTime); break;
                case SimpleEffectManager.FlyType.P2O: effects.CreateFlyP2O(clip.key, source.Position, target, clip.flyTime); break;
                case SimpleEffectManager.FlyType.O2P: effects.CreateFlyO2P(clip.key, source, target.Position, clip.flyTime); break;
                case SimpleEffectManager.FlyType.O2O: effects.CreateFlyO2O(clip.key, source, target, clip.flyTime); break;
            }
        }
    }
}
