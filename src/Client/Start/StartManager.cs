/*
 * Prepares the bundles step by step, then either shows a StartFault for a damaged one or moves the
 * game on to the Update state.
 */
namespace Skarn.Client;

/// <summary>Opens the way to the content, then leaves the start scene.</summary>
public sealed class StartManager : Component
{
    protected override void OnStarted() => StartRoutine(Start());

    static Steps Start()
    {
        DlcManager.CleanUp();
        yield return CoroutineHandler.StartStaticCoroutine(AssetBundleManager.Initialize());
        // Compares with the local manifest, so Initialize must have ended.
        DlcManager.DropOldDownloads(GameManager.Instance.baseResVersion);
        if (AssetBundleManager.FindDamaged() is { } damaged) StartFault.Content(damaged).Show();
        else GameManager.Instance.ChangeState(GameState.Update);
    }
}
