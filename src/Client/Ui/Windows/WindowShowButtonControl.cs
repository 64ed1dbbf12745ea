namespace Skarn.Client;

/// <summary>Makes the button beside it open a window.</summary>
public sealed class WindowShowButtonControl : Component, IBindableDataSource
{
    IBindableDataProvider? m_Provider;

    public string windowName = "";
    public bool isScreen;
    /// <summary>Key of a flag in the view model without which the button does nothing.</summary>
    public string enableDataKey = "";

    protected override void OnCreated() => Node.Get<Button>()?.onClick += OnClick;

    void OnClick()
    {
        if (!GetEnable()) return;
        if (isScreen) WindowDatabase.ShowScreen(windowName);
        else WindowDatabase.ShowWindow(windowName);
    }

    public bool GetEnable() => m_Provider == null || enableDataKey == "" || m_Provider.GetBool(enableDataKey);

    public void Bind(IBindableDataProvider? provider) => m_Provider = provider;
    public void OnChange() { }
    public bool CheckObserved(string key) => false;
}
