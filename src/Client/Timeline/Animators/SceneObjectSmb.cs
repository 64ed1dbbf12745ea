namespace Skarn.Client;

/// <summary>Does something with the model whose animator comes into a state.</summary>
public abstract class SceneObjectSmb : StateBehaviour
{
    /// <summary>The model's root. None until somebody has called <see cref="Initialize"/>.</summary>
    protected Node? sceneObject { get; private set; }

    public static void Initialize(Animator? animator, Node? go)
    {
        if (!animator || !go) return;
        foreach (var behaviour in animator.Behaviours)
        {
            if (behaviour is not SceneObjectSmb bound) continue;
            bound.sceneObject = go;
            bound.OnBindSceneObject(go);
        }
    }

    protected virtual void OnBindSceneObject(Node go) { }
}
