namespace Skarn.Client;

/// <summary>One button that ends a guide or a training scene.</summary>
public sealed class TrainSkipWindow : Window
{
    Action? m_Callback;
    bool m_RestsWithMask;

    public Button skipButton = null!;

    public static bool IsShown => WindowDatabase.GetWindow<TrainSkipWindow>() is { IsShow: true };

    /// <summary>
    /// That of a guide rests with the guide's mask. Out of a training scene there is no other way, unless the player has followed an invitation
    /// from there: then his team leads on.
    /// </summary>
    public static void ShowSkip(Action action, bool restsWithMask = false) => WindowDatabase.ShowWindow<TrainSkipWindow>(window => window?.Refresh(action, restsWithMask));
    public static void CloseSkip() => WindowDatabase.CloseWindow<TrainSkipWindow>();

    public void Refresh(Action action, bool restsWithMask) => (m_Callback, m_RestsWithMask) = (action, restsWithMask);

    protected override void OnInit() => skipButton.onClick += Skip;

    /// <summary>It would lie over the buttons of other windows.</summary>
    protected override void OnFrame() =>
        skipButton.Node.Active = m_RestsWithMask ? !TrainMaskWindow.IsResting : WindowDatabase.GetWindow<TeamWindow>() is not { IsShow: true };

    void Skip()
    {
        m_Callback?.Invoke();
        Close();
    }
}
