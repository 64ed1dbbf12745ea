namespace Skarn.Client;

/// <summary>Lets others find its node by key.</summary>
public sealed class BindTransformToRuntime : Component
{
    public string key = "";

    protected override void OnEnabled() => RuntimeTransformManager.AddTransform(key, Node);
    protected override void OnDisabled() => RuntimeTransformManager.RemoveTransform(key, Node);
}
