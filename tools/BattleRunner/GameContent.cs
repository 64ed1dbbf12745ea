using Skarn.Client;
using Skarn.Platform;
using Steps = System.Collections.Generic.IEnumerator<Skarn.Platform.IWait?>;

namespace Skarn.BattleRunner;

/// <summary>The game's own battle tables, loaded as the game loads them. They serve all battles of a process.</summary>
public sealed class GameContent : IDisposable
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

    public GameContent()
    {
        AssetTypes.AddFrom(typeof(BattleContent).Assembly);
        GameLoop.Restart();
        GameLoop.Failed += Log.Add;
        Logger.SetLogger(Log);
        Run(AssetBundleManager.Initialize());
        foreach (var load in Tables) Run(load());
    }

    public ErrorLog Log { get; } = new();

    /// <summary>By their numbers.</summary>
    public int[] Heroes => [.. RoleConfigDatabase.roles.Select(static role => role.roleIndex).Order()];

    /// <summary>Fills the configuration of the battle that begins.</summary>
    public static (ISimSceneInfo Scene, BattleInfo Info) LoadBattle(BattleData battle)
    {
        var info = battle.CreateInfo();
        var terrain = new SimSceneConfig();
        Run(BattleContent.Load(info, terrain));
        return (new SimSceneInfo(terrain), info);
    }

    /// <summary>Lets the game run until the steps are done.</summary>
    public static void Run(Steps steps)
    {
        for (var routine = CoroutineHandler.StartStaticCoroutine(steps)!; !routine.IsDone;) GameLoop.Current.Step(0.02f);
    }

    public void Dispose()
    {
        Logger.SetLogger(null);
        GameLoop.Failed -= Log.Add;
        Application.End();
    }
}
