using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>
/// The base of every window: how it opens and closes. A window's class finds its controls as public fields, each by the id that
/// the template gives it, connects them in <see cref="OnInit"/> and shows the present state in <see cref="OnShow"/>.
/// Open and close windows through <see cref="WindowDatabase"/>.
/// </summary>
[FindsControls]
public class Window : Component
{
    Canvas? m_canvas;
    IWindowCloseHandler? m_closeHandler;
    bool m_hasInited, m_isShow, m_isCovered;
    double m_showPlayableTime;

    static Window() => Application.Ended += static () => (ShowEvent, CloseEvent) = (null, null);

    /// <summary>With the name of a window that has been shown.</summary>
    public static event Action<string>? ShowEvent;

    /// <summary>With the name of a window that begins to close.</summary>
    public static event Action<string>? CloseEvent;

    // ---- said by the template. These are no fields, so that no control is taken for them.

    /// <summary>Of all screens of a game state only the top one is shown.</summary>
    public bool isScreen { get; set; }
    /// <summary>It stands in a scene, not in a bundle of its own, and shows itself.</summary>
    public bool isStartInScene { get; set; }
    /// <summary>Whether the registry finds it.</summary>
    public bool addWindowList { get; set; } = true;
    public bool closeAutoDestroy { get; set; } = true;
    /// <summary>Played at each opening. With the wrap "Hold" only at the first: later ones show its end.</summary>
    public Director? showPlayable { get; set; }
    /// <summary>The window counts as shown until this has ended.</summary>
    public Director? closePlayable { get; set; }
    /// <summary>Repeated while the window is shown.</summary>
    public Director? playingPlayable { get; set; }
    /// <summary>Which canvas it stands on: higher ones cover lower ones.</summary>
    public int orderInLayer { get; set; }
    /// <summary>What is switched on and off; the window's own node when nothing is said.</summary>
    public Node? window { get; set; }

    // ---- parts

    public bool IsShow => m_isShow;

    /// <summary>The one that it stands on.</summary>
    [JsonIgnore]
    public Canvas? canvas
    {
        get => m_canvas ? m_canvas : m_canvas = Node.GetAbove<Canvas>();
        set => m_canvas = value;
    }

    public Camera camera => WindowDatabase.uiCamera;
    public Rect rectTransform => Node.GetOrAdd<Rect>();
    public Animator animator => Node.GetOrAdd<Animator>();
    /// <summary>Effects that are shown on the window as a whole.</summary>
    public EffectList effectList => Node.GetOrAdd<EffectList>();

    public bool hasShowPlay => HasTimeline(showPlayable);
    public bool hasClosePlay => HasTimeline(closePlayable);
    public bool hasPlayingPlay => HasTimeline(playingPlayable);

    static bool HasTimeline(Director? director) => director && director.Timeline != null;

    /// <summary>Whether the back key does something to it. Otherwise the key asks whether the game shall end.</summary>
    public virtual bool TakesBackKey => false;

    /// <summary>Whether the back key is its own now: what the player sees over it comes first.</summary>
    public bool HasBackKey => m_isShow && TakesBackKey && !IsCovered;

    bool IsCovered => Pointer.Hit(rectTransform.screenCenter)?.GetAbove<Window>() is { } top && top != this;

    // ---- hooks, in the order of a window's life

    /// <summary>Once, before it is first shown. Nothing below it has woken yet.</summary>
    protected virtual void OnInit() { }
    /// <summary>False: it stays hidden.</summary>
    protected virtual bool OnPreShow() => true;
    protected virtual void OnShow() { }
    /// <summary>When its show timeline has ended.</summary>
    protected virtual void OnPostShow() { }
    /// <summary>False: it stays open.</summary>
    protected virtual bool OnPreClose() => true;
    /// <summary>Also when it is destroyed while it is shown: give back here what <see cref="OnShow"/> has taken.</summary>
    protected virtual void OnClose() { }
    /// <summary>When its close timeline has ended.</summary>
    protected virtual void OnPostClose() { }
    protected virtual void OnShut() { }

    /// <summary>Another screen covers it. It is kept, for it shall come back as it was.</summary>
    protected internal virtual void StackAutoClose() => Close(isCovered: true);

    /// <summary>The screen that covered it has gone. It comes back to its place, under the windows that were opened from it.</summary>
    protected internal virtual void StackAutoShow()
    {
        var place = window!.SiblingIndex;
        Show();
        window.SiblingIndex = place;
    }

    /// <summary>It leaves the stack of screens.</summary>
    internal void StackLeave()
    {
        Close();
        // It was hidden already.
        if (m_isCovered && closeAutoDestroy) window!.Destroy();
    }

    // ---- its node's life

    protected override void OnCreated()
    {
        TranslateTexts();
        if (addWindowList) WindowDatabase.Add(this);
        if (!window) window = Node;
        window.Active = false;
        if (isScreen) WindowScreenExtension.ShowScreen(this);
        if (isStartInScene)
        {
            WindowDatabase.MoveWindowInUIRoot(this);
            Show();
        }
    }

    /// <summary>Texts in templates are keys. What is no key, such as a sample, stays as it is written.</summary>
    void TranslateTexts()
    {
        foreach (var label in Node.GetAllBelow<Label>(includeInactive: true)) label.text = TextManager.GetText(label.text);
    }

    protected override void OnDestroyed()
    {
        if (addWindowList) WindowDatabase.Remove(this);
        if (m_isShow) Run(OnClose);
        OnShut();
    }

    // ---- showing

    public void Show()
    {
        if (!window) window = Node;
        if (!m_hasInited)
        {
            m_hasInited = true;
            OnInit();
        }
        if (m_isShow || !OnPreShow()) return;

        m_isShow = true;
        if (m_canvas) WindowDatabase.FixWindowCanvas(this);
        // Before the directors wake, which would play by themselves.
        SetPlays();
        window.Active = true;
        OnShow();
        MoveToTop();
        Listeners.Call(ShowEvent, listener => listener(Node.Name));

        if (!hasShowPlay) ShowWindow();
        else if (showPlayable!.Wrap == DirectorWrap.Hold) CoroutineHandler.StartStaticCoroutine(AsyncPlayShow(showPlayable));
        else PlayShow();
    }

    void PlayShow()
    {
        showPlayable!.InitialTime = m_showPlayableTime;
        showPlayable.Play();
    }

    /// <summary>A timeline that holds its end does not say when it has come there.</summary>
    Steps AsyncPlayShow(Director director)
    {
        PlayShow();
        for (var time = m_showPlayableTime; time < director.Duration && director.IsPlaying; time += Time.Delta)
        {
            yield return null;
            if (!director) yield break;
        }
        OnShowPlayed(director);
    }

    void OnShowPlayed(Director director)
    {
        if (!m_isShow) return;
        m_showPlayableTime = director.Wrap == DirectorWrap.None ? 0 : director.Duration;
        ShowWindow();
    }

    void ShowWindow()
    {
        if (hasPlayingPlay) playingPlayable!.Play();
        OnPostShow();
    }

    void SetPlays()
    {
        if (showPlayable?.Wrap == DirectorWrap.Hold) SetPlay(showPlayable, DirectorWrap.Hold, null);
        else SetPlay(showPlayable, DirectorWrap.None, OnShowPlayed);
        SetPlay(closePlayable, DirectorWrap.None, OnClosePlayed);
        SetPlay(playingPlayable, DirectorWrap.Loop, null);
    }

    static void SetPlay(Director? director, DirectorWrap wrap, Action<Director>? onStopped)
    {
        if (!director) return;
        director.PlayOnActivation = false;
        director.Wrap = wrap;
        director.Stopped -= onStopped;
        director.Stopped += onStopped;
    }

    /// <summary>Over its neighbours.</summary>
    public void MoveToTop() => window!.MoveToLast();

    // ---- closing

    public void Close() => Close(isCovered: false);

    void Close(bool isCovered)
    {
        if (!m_isShow || !OnPreClose()) return;
        m_isCovered = isCovered;
        if (hasPlayingPlay) playingPlayable!.Stop();
        Run(OnClose);
        Listeners.Call(CloseEvent, listener => listener(Node.Name));
        if (hasClosePlay) closePlayable!.Play();
        else CloseWindow();
    }

    void OnClosePlayed(Director director)
    {
        if (m_isShow) CloseWindow();
    }

    void CloseWindow()
    {
        Run(OnPostClose);
        m_isShow = false;
        window!.Active = false;
        if (closeAutoDestroy && !m_isCovered) window.Destroy();
    }

    /// <summary>Whatever fails in it, the window goes: players could do nothing about one that stays.</summary>
    static void Run(Action hook) => Listeners.Call(hook, static hook => hook());

    /// <summary>What a close button asks for: a screen then makes room for the one below it.</summary>
    public void TryClose()
    {
        if (m_closeHandler != null) m_closeHandler.Close(this);
        else Close();
    }

    public void SetCloseHandler(IWindowCloseHandler? handler) => m_closeHandler = handler;

    public void SwitchShowClose()
    {
        if (m_isShow) Close();
        else Show();
    }
}
