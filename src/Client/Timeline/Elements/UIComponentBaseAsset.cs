namespace Skarn.Client;

/// <summary>Does something with a piece of UI when the clip begins, and takes it back when the clip ends.</summary>
public abstract class UIComponentBaseAsset : TimelineClip
{
    /// <summary>The director's name for the piece.</summary>
    public string componentRef = "";

    /// <summary>Look for it by key instead, each time the clip begins.</summary>
    public bool useRuntimeComponent;
    public string runtimeKey = "";

    /// <summary>Gives what takes it back.</summary>
    protected abstract Action OnStart(UIComponent component);

    protected override ClipBehaviour? CreateBehaviour(Director director) => new UIComponentBaseBehaviour(this);

    sealed class UIComponentBaseBehaviour(UIComponentBaseAsset asset) : ClipBehaviour
    {
        UIComponent? component;
        Action? stop;

        protected override void OnClipStarted()
        {
            component = asset.useRuntimeComponent ? RuntimeUIManager.GetUIComponent(asset.runtimeKey) : Director.Resolve<UIComponent>(asset.componentRef);
            if (component) stop = asset.OnStart(component);
        }

        protected override void OnClipStopped()
        {
            if (component) stop?.Invoke();
            stop = null;
        }
    }
}
