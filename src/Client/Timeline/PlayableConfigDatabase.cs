namespace Skarn.Client;

/// <summary>How models play timelines that are not like most: by name.</summary>
public sealed class PlayableConfigDatabase : TableAsset<PlayableConfigDatabase>
{
    /// <summary>Play even on models out of view.</summary>
    public string[] noCullConfigs = [];
    public string[] loopConfigs = [];

    /// <summary>Are bound again when the model changes.</summary>
    public string[] rebindConfigs = [];

    /// <summary>Start so late at most. Of two entries for a name the later counts.</summary>
    public PlayableMaxStartTimeConfig[] maxStartConfigs = [];

    /// <summary>The time is in seconds.</summary>
    public record struct PlayableMaxStartTimeConfig(string name, float maxStartTime);

    public static Steps LoadDatabase() => Load("settings", "playables");

    public bool QueryCull(string name) => !noCullConfigs.Contains(name);
    public bool QueryLoop(string name) => loopConfigs.Contains(name);
    public bool QueryRebind(string name) => rebindConfigs.Contains(name);

    /// <summary>0: no limit.</summary>
    public float QueryMaxStartTime(string name) => Array.FindLast(maxStartConfigs, entry => entry.name == name).maxStartTime;
}
