namespace Skarn.Client;

/// <summary>Makes a particle effect where a point of the model is.</summary>
public sealed class CreateSimpleEffectSmb : BaseSmb
{
    public string key = "";
    public PointType point = PointType.Center;

    protected override void Run(Animator animator)
    {
        // The number is asked for only now: a model gets its animator before it is registered.
        if (sceneObject?.Get<IPointProvider>() is { } points)
            SimpleEffectManager.current?.CreateObjectPosition(VisualManager.GetVisualID(sceneObject.Id), key, points.GetPoint(point));
    }
}
