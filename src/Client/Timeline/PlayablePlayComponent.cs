namespace Skarn.Client;

/// <summary>
/// Plays timelines on the model whose root it is on, by the rules of <see cref="PlayableConfigDatabase"/>.
/// What its tracks act on stands in <c>PlayablePlayComponent.Binding.cs</c>.
/// </summary>
public sealed partial class PlayablePlayComponent : Component, IPlayablePlayHandler
{
    enum OpType { Play, Stop }

    readonly record struct WaitOperation(OpType type, TimelineAsset asset);

    readonly Queue<WaitOperation> m_waitingOps = [];

    /// <summary>Oldest first.</summary>
    readonly List<Director> m_playingItems = [];
    bool m_isWaitLoading;

    /// <summary>A timeline would show nothing: nobody looks here.</summary>
    public bool culled => !VisualManager.CheckInView(Node.Position, 0);

    /// <summary>The model is not there yet: requests wait for it.</summary>
    [System.Text.Json.Serialization.JsonIgnore]
    public bool isWaitLoading
    {
        get => m_isWaitLoading;
        set
        {
            if (m_isWaitLoading == value) return;
            m_isWaitLoading = value;
            while (!m_isWaitLoading && m_waitingOps.TryDequeue(out var waiting))
            {
                if (waiting.type == OpType.Play) Play(waiting.asset, 0);
                else Stop(waiting.asset);
            }
        }
    }

    protected override void OnCreated()
    {
        m_anim = Get<Animator>();
        SceneObjectSmb.Initialize(m_anim, Node);
    }

    protected override void OnDisabled() => Clear();

    void Clear()
    {
        foreach (var director in m_playingItems.ToArray()) Release(director);
        m_waitingOps.Clear();
    }

    /// <summary>Unknown names are ignored.</summary>
    public void Play(string playableName, float startTime) => Play(PlayableAssetDatabase.GetPlayable(playableName), startTime);

    public void Play(TimelineAsset? playable, float startTime)
    {
        if (playable == null) return;
        if (isWaitLoading)
        {
            m_waitingOps.Enqueue(new(OpType.Play, playable));
            return;
        }
        var rules = PlayableConfigDatabase.current;
        if (rules.QueryMaxStartTime(playable.Name) is > 0 and var latest) startTime = Math.Min(startTime, latest);
        if (rules.QueryCull(playable.Name) && culled) return;
        var loop = rules.QueryLoop(playable.Name);
        if (loop && IsPlaying(playable)) return;
        Stop(playable);
        Start(playable, startTime, loop);
    }

    void Start(TimelineAsset playable, double time, bool loop)
    {
        if (PlayableDirectorManager.Play(playable, time, loop, BindPlayable, OnDirectorStop) is { } director) m_playingItems.Add(director);
    }

    /// <summary>Also one that was played without a registered name.</summary>
    public void Stop(string playableName)
    {
        if (PlayableAssetDatabase.GetPlayable(playableName) is { } playable) Stop(playable);
        else if (playableName != "") StopByName(playableName);
    }

    public void Stop(TimelineAsset? playable)
    {
        if (playable == null) return;
        if (isWaitLoading) m_waitingOps.Enqueue(new(OpType.Stop, playable));
        else m_playingItems.FindLast(director => director.Timeline == playable)?.Stop();
    }

    public void StopByName(string playableName) => m_playingItems.FindLast(director => director.Timeline?.Name == playableName)?.Stop();

    public bool IsPlaying(TimelineAsset playable) => m_playingItems.Exists(director => director.Timeline == playable);

    void OnDirectorStop(Director director)
    {
        director.Stopped -= OnDirectorStop;
        m_playingItems.Remove(director);
    }

    /// <summary>Stops it without hearing of it.</summary>
    void Release(Director director)
    {
        OnDirectorStop(director);
        director.Stop();
    }

    /// <summary>After a change of the model: timelines that say so go on with the new one.</summary>
    public void RebindPlayingPlayables()
    {
        foreach (var director in m_playingItems.ToArray().Reverse())
        {
            if (director.Timeline is not { } playable || !PlayableConfigDatabase.current.QueryRebind(playable.Name)) continue;
            var (time, loop) = (director.Time, director.Wrap == DirectorWrap.Loop);
            Release(director);
            Start(playable, time, loop);
        }
    }
}
