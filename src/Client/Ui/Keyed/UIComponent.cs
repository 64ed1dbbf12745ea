namespace Skarn.Client;

/// <summary>Makes its piece of UI known by key, and plays timelines on it.</summary>
public sealed class UIComponent : Component
{
    readonly List<Director> m_playableDirectors = [];
    string m_runtimeKey = "";

    public string key = "";

    /// <summary>Asked for every track of a timeline, once the usual things are bound.</summary>
    public Action<UIComponent, Director, TimelineTrack>? customBindDelegate;

    public string theKey => key;
    public Rect rectTransform => Node.GetOrAdd<Rect>();
    public Animator animator => Node.GetOrAdd<Animator>();
    public EffectList effectList => Node.GetOrAdd<EffectList>();

    /// <summary>Whether its own picture or text is drawn. Effects on it are hidden with that.</summary>
    public bool visible
    {
        get => Get<Graphic>() is { Enabled: true };
        set
        {
            Get<Graphic>()?.Enabled = value;
            effectList.Visible = value;
        }
    }

    /// <summary>Whether its control can be used.</summary>
    public bool enable
    {
        get => Get<Selectable>() is { interactable: true };
        set => Get<Selectable>()?.interactable = value;
    }

    protected override void OnCreated() => RuntimeUIManager.AddUIComponent(key, this);

    protected override void OnDestroyed()
    {
        if (key != "") RuntimeUIManager.RemoveUIComponent(key, this);
    }

    protected override void OnDisabled()
    {
        StopAllPlayable();
        DropRuntimeKey();
    }

    /// <summary>A key that is only known when the game runs. It holds until the element is switched off.</summary>
    public void SetRuntimeKey(string newKey)
    {
        key = newKey;
        if (m_runtimeKey == newKey) return;
        DropRuntimeKey();
        m_runtimeKey = newKey;
        RuntimeUIManager.AddUIComponent(newKey, this);
    }

    void DropRuntimeKey()
    {
        if (m_runtimeKey == "") return;
        RuntimeUIManager.RemoveUIComponent(m_runtimeKey, this);
        m_runtimeKey = "";
    }

    // ---- timelines

    public void Play(string name, bool loop = false) => Play(PlayableAssetDatabase.GetPlayable(name), loop);

    /// <summary>Side by side with others; one that is repeated already is not begun again.</summary>
    public void Play(TimelineAsset? playable, bool loop = false)
    {
        if (playable == null || loop && m_playableDirectors.Exists(playing => playing.Timeline == playable)) return;
        if (PlayableDirectorManager.Play(playable, loop: loop, bindDelegate: BindPlayable, onDirectorStop: OnStopped) is { } director) m_playableDirectors.Add(director);
    }

    void BindPlayable(Director director, TimelineTrack track)
    {
        // The director finds the component that the track wants; these are made for it.
        if (track.OutputType == typeof(Animator)) director.Bind(track, animator);
        else if (track.OutputType == typeof(EffectList)) director.Bind(track, effectList);
        else if (track.OutputType == typeof(Rect)) director.Bind(track, rectTransform);
        else director.Bind(track, Node);
        (track as EffectClipPlayableTrack)?.ReferTo(director, effectList);
        (track as RectTransformCreateTrack)?.ReferTo(director, rectTransform);
        customBindDelegate?.Invoke(this, director, track);
    }

    void OnStopped(Director director)
    {
        director.Stopped -= OnStopped;
        m_playableDirectors.Remove(director);
    }

    public void Stop(string name) => Stop(playing => playing.Timeline?.Name == name);
    public void Stop(TimelineAsset? playable) => Stop(playing => playing.Timeline == playable);

    /// <summary>Only the one that began last.</summary>
    void Stop(Predicate<Director> isMeant) => m_playableDirectors.FindLast(isMeant)?.Stop();

    public void StopAllPlayable()
    {
        while (m_playableDirectors is [.., var last])
        {
            m_playableDirectors.RemoveAt(m_playableDirectors.Count - 1);
            last.Stop();
        }
    }
}
