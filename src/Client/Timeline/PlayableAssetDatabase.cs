/*
 * Keeps one static table that AddPlayable fills and GetPlayable reads, and empties it when the
 * application ends.
 */
namespace Skarn.Client;

/// <summary>Timelines by the names under which code plays them.</summary>
public static class PlayableAssetDatabase
{
    static readonly Dictionary<string, TimelineAsset> m_PlayableDict = [];

    static PlayableAssetDatabase() => Application.Ended += m_PlayableDict.Clear;

    public static void AddPlayable(string? key, TimelineAsset? playable)
    {
        // A later timeline under the same key replaces the earlier one.
        if (playable != null && !string.IsNullOrEmpty(key)) m_PlayableDict[key] = playable;
    }

    public static TimelineAsset? GetPlayable(string name) => m_PlayableDict.GetValueOrDefault(name);
}
