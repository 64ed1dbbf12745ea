/*
 * Gives battle scenarios the game's configuration: the constructor points the game at a new
 * temporary data folder, starts the asset bundles and then runs the loader of each table, and Load
 * fills the terrain for one battle. Loaders are coroutines, which Run drives to their end one
 * after another. The folder and the game loop are static, so two instances alive at once would
 * share them.
 */
using Skarn.Client;
using Skarn.Platform;
using Skarn.Sim;
using Steps = System.Collections.Generic.IEnumerator<Skarn.Platform.IWait?>;

namespace Skarn.Scenarios;

/// <summary>Loads the game's own content as the game does, without the rest of its start-up.</summary>
sealed class GameContent : IDisposable
{
    static readonly Func<Steps>[] Tables =
    [
        BufferConfigDict.LoadDatabase,
        JewelDatabase.LoadDatabase,
        BattleRandomBufferDatabase.LoadDatabase,
        SkillConfigDict.LoadDatabase,
        RoleConfigDatabase.LoadDatabase,
        PlayerUpgradeDatabase.LoadDatabase,
        SpecialRoleConfigDict.LoadDatabase,
        SpawnItemConfigDict.LoadDatabase,
        BulletConfigDict.LoadDatabase,
        AIConfigDatabase.LoadDatabase,
        TalentDatabase.LoadDatabase,
    ];

    readonly Action<Exception> _report;

    public GameContent(Action<Exception> report)
    {
        _report = report;
        AppFolders.Data = Directory.CreateTempSubdirectory("skarn-data-").FullName;
        AssetTypes.AddFrom(typeof(BattleContent).Assembly);
        GameLoop.Restart();
        GameLoop.Failed += report;
        Run(AssetBundleManager.Initialize());
        foreach (var load in Tables) Run(load());
    }

    static void Run(Steps steps)
    {
        // Nothing else turns the loop here, so each pass steps it by 0.02, and the call returns
        // only once the routine is done.
        for (var routine = CoroutineHandler.StartStaticCoroutine(steps)!; !routine.IsDone;) GameLoop.Current.Step(0.02f);
    }

    /// <summary>Fills the configuration of the battle that is about to begin.</summary>
    public ISimSceneInfo Load(BattleInfo info)
    {
        var terrain = new SimSceneConfig();
        Run(BattleContent.Load(info, terrain));
        return new SimSceneInfo(terrain);
    }

    public void Dispose()
    {
        // The event is static: without this, later failures would still reach the report of a
        // finished test.
        GameLoop.Failed -= _report;
        Application.End();
        Directory.Delete(AppFolders.Data, recursive: true);
    }
}
