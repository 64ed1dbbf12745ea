namespace Skarn.Client;

/// <summary>Its renderers shine at their edges, in the colour that the camera has for the node's tag.</summary>
public sealed class OutlineComponent : Component
{
    public Renderer[] renders = [];
    public bool visible = true;

    protected override void OnCreated() => OutlineSystem.Add(this);
    protected override void OnDestroyed() => OutlineSystem.Remove(this);
}
