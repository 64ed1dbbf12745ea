namespace Skarn.Client;

/// <summary>One button that ends a guide or a training scene.</summary>
public sealed class TrainSkipWindow : Window
{
    Action? m_Callback;

    public Button skipButton = null!;

    public static bool IsShown => WindowDatabase.GetWindow<TrainSkipWindow>() is { IsShow: true };

    public static void ShowSkip(Action action) => WindowDatabase.ShowWindow<TrainSkipWindow>(window => window?.Refresh(action));
    public static void CloseSkip() => WindowDatabase.CloseWindow<TrainSkipWindow>();

    public void Refresh(Action action) => m_Callback = action;

    protected override void OnInit() => skipButton.onClick += Skip;

    /// <summary>It would lie over the buttons of other windows.</summary>
    protected override void OnFrame() => skipButton.Node.Active = !TrainMaskWindow.IsResting;

    void Skip()
    {
        m_Callback?.Invoke();
        Close();
    }
}
