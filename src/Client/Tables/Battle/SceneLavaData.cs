namespace Skarn.Client;

/// <summary>How lava closes in on the last ones in the escape mode. Times are milliseconds.</summary>
public sealed class SceneLavaData : DataAsset
{
    static readonly Dictionary<string, SceneLavaData?> s_datas = [];

    static SceneLavaData() => Application.Ended += s_datas.Clear;

    // Names of buffers.
    public string enterBuffer = "";
    public string leaveBuffer = "";

    /// <summary>Added to the time of each event.</summary>
    public int timeCreateStartTime;
    public TimeCreateEvent[] timeCreateEvents = [];

    // For the view.
    public Sprite? lavaTile;
    public string tileMapKey = "";
    public float animInterval = 0.1f;

    // From what the events were made; the battle reads only the events.
    public Int2 endPostion;
    public int createCount = 50;
    public int timeCreateInterval = 1000;
    public int delayCount = 3;
    public int delayInterval = 3000;

    /// <summary>Lava along the border of a box, in steps of 100 scene units, both ends included.</summary>
    public sealed class TimeCreateEvent
    {
        /// <summary>For authors only.</summary>
        public string key = "";
        public int time;
        public Int2 min;
        public Int2 max;
    }

    public static SceneLavaData? GetData(string key) => s_datas.GetValueOrDefault(key);

    public static Steps Load(string sceneName) =>
        GetData(sceneName) != null ? ContentTables.Nothing() : BattleContent.Load<SceneLavaData>("lavas", sceneName + "_SceneLavaData", null, found => s_datas[sceneName] = found);
}
