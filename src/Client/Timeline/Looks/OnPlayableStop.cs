namespace Skarn.Client;

/// <summary>Switches its node off when the timeline beside it ends: so do effects from the pool.</summary>
public sealed class DeactiveOnPlayableStop : Component
{
    protected override void OnStarted() => Get<Director>()?.Stopped += _ => Node.Active = false;
}

public sealed class DestroyOnPlayableStop : Component
{
    protected override void OnStarted() => Get<Director>()?.Stopped += _ => Node.Destroy();
}
