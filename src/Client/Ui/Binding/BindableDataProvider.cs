namespace Skarn.Client;

/// <summary>
/// The base of view models. Override the getters for the keys that you answer, and call <see cref="SetChanged"/> when a value
/// has changed.
/// </summary>
public class BindableDataProvider : IBindableDataProvider
{
    readonly List<IBindableDataSource> m_Sources = [];
    readonly Queue<IBindableDataSource> m_ChangeQueue = new();

    public virtual bool GetBool(string key) => false;
    public virtual Color GetColor(string key) => Color.White;
    public virtual int GetInt(string key) => 0;
    public virtual string GetString(string key) => "";
    public virtual float GetFloat(string key) => 0;
    public virtual Sprite? GetSprite(string key) => null;
    public virtual Texture? GetTexture(string key) => null;
    public virtual IEnumerable<IBindableDataProvider>? GetArrayData(string key) => null;
    public virtual IBindableDataProvider? GetData(string key) => null;
    public virtual BindAction? GetAction(string key) => null;
    public virtual void SetBool(string key, bool value) { }
    public virtual void SetInt(string key, int value) { }
    public virtual void SetString(string key, string value) { }
    public virtual void SetFloat(string key, float value) { }

    public void AddListener(IBindableDataSource? source)
    {
        RemoveDestroyed();
        if (source != null && !m_Sources.Contains(source)) m_Sources.Add(source);
    }

    /// <summary>Pieces of UI that never were active do not hear that they are destroyed: they cannot take themselves away.</summary>
    void RemoveDestroyed() => m_Sources.RemoveAll(static source => source is Component component && !component);

    public void RemoveListener(IBindableDataSource? source)
    {
        if (source != null) m_Sources.Remove(source);
    }

    /// <summary>
    /// Lets everything that shows the value show it anew. If one of them causes another change here, that one goes through, and
    /// those that still wait for the first are not called.
    /// </summary>
    public void SetChanged(string key)
    {
        RemoveDestroyed();
        m_ChangeQueue.Clear();
        // First all, then the calls: they may bring and take away sources.
        foreach (var source in m_Sources)
            if (source.CheckObserved(key)) m_ChangeQueue.Enqueue(source);
        while (m_ChangeQueue.TryDequeue(out var source)) source.OnChange();
    }
}
