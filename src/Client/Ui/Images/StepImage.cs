namespace Skarn.Client;

/// <summary>An image that shows one of several sprites. It ignores touches.</summary>
public abstract class StepImage : Image
{
    public List<Sprite?> spriteList = [];

    protected override void OnCreated()
    {
        (kind, preserveAspect, touchable) = (Kind.Plain, true, false);
        sprite = GetSprite();
    }

    protected override void Build(UiMesh mesh)
    {
        if (sprite != null) base.Build(mesh);
    }

    /// <summary>What is shown changes with the next new value only, as it does when they are taken away.</summary>
    public void AddSprite(Sprite? added) => spriteList.Add(added);
    public void ClearSprites() => spriteList.Clear();

    public abstract Sprite? GetSprite();
}
