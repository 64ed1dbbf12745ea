namespace Skarn.Client;

/// <summary>Opens the way to the content, then leaves the start scene.</summary>
public sealed class StartManager : Component
{
    protected override void OnStarted() => StartRoutine(Start());

    static Steps Start()
    {
        FinishUpdate();
        yield return CoroutineHandler.StartStaticCoroutine(AssetBundleManager.Initialize());
        DlcManager.DropOldDownloads(GameManager.Instance.baseResVersion);
        if (AssetBundleManager.FindDamaged() is { } damaged) StartFault.Content(damaged).Show();
        else GameManager.Instance.ChangeState(GameState.Update);
    }

    /// <summary>What cannot be finished shows as damaged afterwards.</summary>
    static void FinishUpdate()
    {
        try
        {
            DlcManager.FinishInstallation();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Logger.Exception(e);
        }
    }
}
