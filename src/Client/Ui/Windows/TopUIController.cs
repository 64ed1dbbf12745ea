namespace Skarn.Client;

/// <summary>While its node is shown, only the layers TopUI and CommonUI are.</summary>
public sealed class TopUIController : Component
{
    protected override void OnEnabled() => TopUIManager.Add(1);
    protected override void OnDisabled() => TopUIManager.Add(-1);
}
