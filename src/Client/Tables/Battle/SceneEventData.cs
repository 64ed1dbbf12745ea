/*
 * Keeps loaded event assets by key and hands their creation events to the battle that begins.
 * LoadData must have finished before CreateSimEventData, which does nothing for a key without an
 * asset.
 */
namespace Skarn.Client;

/// <summary>What happens in a scene at set times.</summary>
public sealed class SceneEventData : DataAsset
{
    static readonly Dictionary<string, SceneEventData?> s_datas = [];

    static SceneEventData() => Application.Ended += s_datas.Clear;

    public TimeEventData?[] timeEvents = [];

    public static SceneEventData? GetEvent(string key) => s_datas.GetValueOrDefault(key);

    public static Steps LoadData(string key) =>
        GetEvent(key) != null ? ContentTables.Nothing() : BattleContent.Load<SceneEventData>("sceneevents", key, "Get ScenceEventData {0} Assetbundle Failed!", found => s_datas[key] = found);

    public static void CreateSimEventData(string key)
    {
        // Empty slots and events of another kind are passed over.
        foreach (var timeEvent in GetEvent(key)?.timeEvents ?? [])
            if (timeEvent?.Get<CreateEvent>() is { } create) create.LoadSimCreateData(create.scuffleList);
    }
}
