namespace Skarn.Client;

/// <summary>
/// What pieces of UI have in common that follow a view model. It may be bound before it wakes or after: the present value is
/// shown in either case.
/// </summary>
public abstract class Binder : Component, IBindableDataSource
{
    protected IBindableDataProvider? m_Provider { get; private set; }

    /// <summary>False for those that only answer to changes.</summary>
    protected virtual bool PullsWhenBound => true;

    public void Bind(IBindableDataProvider? provider)
    {
        if (m_Provider != null && provider != m_Provider)
        {
            m_Provider.RemoveListener(this);
            Leave();
        }
        m_Provider = provider;
        provider?.AddListener(this);
        if (PullsWhenBound) OnChange();
    }

    public void OnChange()
    {
        if (m_Provider != null) Pull(m_Provider);
    }

    /// <summary>
    /// Another view model follows, or none. What this one took from the former, and does not take anew from every next one, must
    /// not stay: rows are used again for other people.
    /// </summary>
    protected virtual void Leave() { }

    /// <summary>Takes the values and shows them.</summary>
    protected abstract void Pull(IBindableDataProvider provider);

    public abstract bool CheckObserved(string key);

    protected override void OnCreated() => OnChange();

    protected override void OnDestroyed() => m_Provider?.RemoveListener(this);
}
