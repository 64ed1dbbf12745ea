namespace Skarn.Client;

/// <summary>
/// Something that the player has got, as the reward show plays it. Its <see cref="dataKey"/> picks the view, which begins with the change
/// "PlayAction" and tells by the value "Playing" when it is over.
/// </summary>
public abstract class ReceiveRewardData : BindableDataProvider
{
    bool m_Playing;

    /// <summary>The box that it came out of.</summary>
    public string source { get; set; } = "";

    protected abstract string dataKey { get; }

    public virtual bool playing => m_Playing;

    protected virtual void OnBegin() { }

    protected virtual void OnStop() { }

    public void Play()
    {
        SetChanged("PlayAction");
        OnBegin();
    }

    public void Stop() => OnStop();

    public override string GetString(string key) => key == "Key" ? dataKey : "";

    public override bool GetBool(string key) => key == "Playing" && m_Playing;

    public override void SetBool(string key, bool value)
    {
        if (key == "Playing") m_Playing = value;
    }
}
