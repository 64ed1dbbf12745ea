/*
 * Plays the Director beside it on each change of the bound value, and keeps the flag under
 * playingValueKey true from then until the Director reports Stopped. A change can come before
 * OnCreated has found the Director: Pull then only notes it in m_HasChanged, and OnCreated plays
 * it.
 */
namespace Skarn.Client;

/// <summary>Plays the timeline beside it whenever the value changes.</summary>
public sealed class BindActionToPlayablePlay : KeyBinder
{
    Director? m_Director;
    bool m_HasChanged;

    /// <summary>Key of a flag that is set while the timeline plays.</summary>
    public string playingValueKey = "Playing";

    protected override bool PullsWhenBound => false;

    protected override void OnCreated()
    {
        m_Director = Get<Director>();
        if (m_Director == null) return;
        m_Director.PlayOnActivation = false;
        m_Director.Stopped += _ => m_Provider?.SetBool(playingValueKey, false);
        if (m_HasChanged) Play(m_Director);
    }

    protected override void Leave()
    {
        // Forgets a noted change too, else OnCreated would play for a provider already left.
        m_HasChanged = false;
        m_Director?.Stop();
    }

    protected override void Pull(IBindableDataProvider provider)
    {
        if (m_Director) Play(m_Director);
        else m_HasChanged = true;
    }

    void Play(Director director)
    {
        m_HasChanged = false;
        m_Provider?.SetBool(playingValueKey, true);
        // Before Play, so that the BindValueTrack tracks have the present provider when the
        // timeline starts.
        foreach (var track in director.Timeline?.Tracks ?? [])
            if (track is BindValueTrack) director.Bind(track, m_Provider);
        director.Play();
    }
}
