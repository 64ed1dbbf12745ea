/*
 * Polls the renderer each frame and writes its visibility to the view model only when it flips; no
 * renderer counts as unseen.
 */
namespace Skarn.Client;

/// <summary>Tells whether cameras see the model on its node.</summary>
public sealed class BindVisibleToBoolValue : Component, IBindableDataSource
{
    IBindableDataProvider? m_Provider;
    bool m_Visible;

    public string key = "";

    protected override void OnFrame() => Tell(Get<Renderer>() is { Seen: true });

    protected override void OnDisabled() => Tell(false);

    void Tell(bool visible)
    {
        if (visible == m_Visible) return;
        m_Visible = visible;
        m_Provider?.SetBool(key, visible);
    }

    public void Bind(IBindableDataProvider? provider)
    {
        m_Provider = provider;
        // Tell passes on changes alone, so a new view model needs the present state.
        provider?.SetBool(key, m_Visible);
    }

    public void OnChange() { }
    public bool CheckObserved(string key) => false;
}
