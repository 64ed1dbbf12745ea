namespace Skarn.Client;

/// <summary>Plays a timeline on the piece.</summary>
public sealed class UIComponentPlayablePlayClip : UIComponentBaseAsset
{
    public string playableName = "";

    protected override ClipBehaviour? CreateBehaviour(Director director) => playableName == "" ? null : base.CreateBehaviour(director);

    protected override Action OnStart(UIComponent component)
    {
        component.Play(playableName);
        return () => component.Stop(playableName);
    }
}

public sealed class UIComponentVisibleClip : UIComponentBaseAsset
{
    public bool visible;

    protected override Action OnStart(UIComponent component)
    {
        var oldVisible = component.visible;
        component.visible = visible;
        return () => component.visible = oldVisible;
    }
}

public sealed class UIComponentEnableClip : UIComponentBaseAsset
{
    public bool enable;

    protected override Action OnStart(UIComponent component)
    {
        var oldEnable = component.enable;
        component.enable = enable;
        return () => component.enable = oldEnable;
    }
}
