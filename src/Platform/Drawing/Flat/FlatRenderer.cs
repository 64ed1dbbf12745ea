namespace Skarn.Platform;

/// <summary>Shown as flat pictures in the world: sprites, lines, particles.</summary>
public abstract class FlatRenderer : Renderer
{
    /// <summary>Adds what it looks like to a camera.</summary>
    protected internal abstract void Build(FlatBatch batch);
}
