namespace Skarn.Client;

/// <summary>Tells whether cameras see the model on its node.</summary>
public sealed class BindVisibleToBoolValue : Component, IBindableDataSource
{
    IBindableDataProvider? m_Provider;
    bool m_Visible;

    public string key = "";

    protected override void OnFrame()
    {
        if (Get<Renderer>() is not { } renderer || renderer.Seen == m_Visible) return;
        m_Visible = renderer.Seen;
        m_Provider?.SetBool(key, m_Visible);
    }

    public void Bind(IBindableDataProvider? provider)
    {
        m_Provider = provider;
        provider?.SetBool(key, m_Visible);
    }

    public void OnChange() { }
    public bool CheckObserved(string key) => false;
}
