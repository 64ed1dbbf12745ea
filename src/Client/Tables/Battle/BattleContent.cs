using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Gets content into a battle that is about to begin, the same way for live battles and recorded ones.</summary>
public static class BattleContent
{
    /// <summary>
    /// Fills the battle's configuration, the terrain, and what the set-up says about places. It runs between the set-up of the
    /// rule modules and the start of the engine; the set-up knows its mode and its scene already.
    /// </summary>
    public static Steps Load(BattleInfo battleInfo, SimSceneConfig terrain)
    {
        var (battleType, scene) = (battleInfo.battleType, battleInfo.resource);
        Logger.Debug("开始装载SimConfig配置...");
        ConfigDefine.LoadConfig();
        Logger.Debug("装载SimConfig配置完成");

        yield return CoroutineHandler.StartStaticCoroutine(SceneLogicData.LoadSceneConfigToSim(battleInfo));
        yield return CoroutineHandler.StartStaticCoroutine(MatchFightConfig.LoadSimSceneFight(battleType, scene));
        yield return CoroutineHandler.StartStaticCoroutine(SceneEventData.LoadData(scene));
        if (ConfigManage.Instance == null)
        {
            // The battle was stopped meanwhile.
            SceneLogicData.Unload();
            yield break;
        }

        if (!SceneLogicData.CreateSceneConfigToSim(battleInfo, terrain)) Logger.Error("开启战场失败，SceneLogicData == null " + scene);
        SceneLogicData.Unload();
        if (!MatchFightConfig.CreateSimSceneFight(battleType, scene)) Logger.Error($"开启战场失败，MatchFightConfig == null {battleType}, {scene}");
        SceneEventData.CreateSimEventData(scene);
        BattleRandomBufferDatabase.config?.LoadSimData();
    }

    /// <summary>
    /// Hands over an asset that has a bundle of its own, called like it in small letters. None when the content has no such
    /// thing; the complaint, if there is one, then tells the bundle.
    /// </summary>
    internal static Steps Load<T>(string folder, string asset, string? complaint, Action<T?> take) where T : Asset
    {
        var bundle = $"{folder}/{asset.ToLowerInvariant()}";
        return ContentTables.Load<T>(bundle, asset, found =>
        {
            if (found == null && complaint != null) Logger.Error(string.Format(complaint, bundle));
            take(found);
        });
    }
}
