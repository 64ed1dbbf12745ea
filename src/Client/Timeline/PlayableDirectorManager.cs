namespace Skarn.Client;

/// <summary>Lends directors to all timelines that code plays. A director comes back by itself when it stops.</summary>
public sealed class PlayableDirectorManager : Component
{
    static PlayableDirectorManager? s_current;

    readonly List<Director> m_playableDirectors = [];
    readonly Queue<Director> m_freeDirectors = new();
    int m_nextDirectorID = 1;

    public static PlayableDirectorManager current => LastingComponent.Get(ref s_current);

    /// <summary>All that were ever made.</summary>
    public Director[] directors => [.. m_playableDirectors];

    /// <summary>The one that has been free for longest, or a new one. Who takes it must see to it that it stops some time.</summary>
    public Director GetFreeDirector() => m_freeDirectors.TryDequeue(out var free) && free ? free : CreateDirector();

    Director CreateDirector()
    {
        var director = new Node($"{nameof(Director)} {m_nextDirectorID++}", Node).Add(new Director { PlayOnActivation = false });
        // The first handler: who else hears of the stop finds it free already.
        director.Stopped += ReturnDirector;
        m_playableDirectors.Add(director);
        return director;
    }

    public void ReturnDirector(Director? director)
    {
        if (director == null) return;
        director.Timeline = null;
        director.Wrap = DirectorWrap.None;
        m_freeDirectors.Enqueue(director);
    }

    /// <summary>
    /// Plays a timeline on a free director. The first callback says for each track what it acts on. The second must take itself
    /// off when it is called: the next user gets the same director.
    /// </summary>
    public static Director? Play(TimelineAsset? playable, double initialTime = 0, bool loop = false, Action<Director, TimelineTrack>? bindDelegate = null, Action<Director>? onDirectorStop = null)
    {
        if (playable == null) return null;
        var director = current.GetFreeDirector();
        if (onDirectorStop != null) director.Stopped += onDirectorStop;
        director.Timeline = playable;
        director.Wrap = loop ? DirectorWrap.Loop : DirectorWrap.None;
        foreach (var track in playable.Tracks) bindDelegate?.Invoke(director, track);
        director.InitialTime = Math.Clamp(initialTime, 0, director.Duration);
        director.Play();
        return director;
    }
}
