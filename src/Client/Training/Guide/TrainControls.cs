namespace Skarn.Client;

/// <summary>A guide may begin when its piece of UI is shown, or when it is hidden.</summary>
public sealed class TrainStartControl : Component
{
    public bool enableTrigger = true;

    protected override void OnEnabled()
    {
        if (enableTrigger) TrainManager.current?.TryStartTrain();
    }

    protected override void OnDisabled()
    {
        if (!enableTrigger) TrainManager.current?.TryStartTrain();
    }
}

/// <summary>Guides can wait until its piece of UI is shown.</summary>
public sealed class TrainTargetControl : Component
{
    public string key = "";

    protected override void OnEnabled() => TrainManager.current?.AddTarget(key);
    protected override void OnDisabled() => TrainManager.current?.RemoveTarget(key);
}
