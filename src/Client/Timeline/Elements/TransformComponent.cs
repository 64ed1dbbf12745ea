namespace Skarn.Client;

/// <summary>Lets timelines and texts find its node by key.</summary>
public sealed class TransformComponent : Component
{
    public string key = "";

    protected override void OnEnabled() => RuntimeTransformManager.AddTransform(key, Node);
    protected override void OnDisabled() => RuntimeTransformManager.RemoveTransform(key);

    /// <summary>Takes another key, at once.</summary>
    public void AddKey(string addKey)
    {
        if (addKey == key) return;
        RuntimeTransformManager.RemoveTransform(key);
        key = addKey;
        RuntimeTransformManager.AddTransform(key, Node);
    }
}
