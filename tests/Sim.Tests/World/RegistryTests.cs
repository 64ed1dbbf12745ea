namespace Skarn.Sim.Tests;

public sealed class RegistryTests
{
    /// <summary>The order is that in which the engine calls the modules' handlers: another one is another battle.</summary>
    [Fact]
    public void Modules_start_in_their_fixed_order()
    {
        using var test = new TestEngine();
        ISimLogicManage.Create();
        var registry = ISimLogicManage.Instance!;
        ISimLogicManage.Release();
        registry.Init();

        string[] order =
        [
            "ConfigManage", "BattleManage", "SceneRegionManage", "OperationManage", "BufferManage", "SkillManager", "SkillCountManager", "CooldownManager",
            "PlayerManage", "FrameTimeEventManager", "ColliderTriggerManager", "ItemManager", "BulletManager", "FightManager", "PropItemManager", "PathFindingManager",
            "AiManager", "GMCommandManager", "ReliveManage", "MultiKillManager", "PlayerUpgradeManager", "BossManage", "NoticeManager", "RuleManager",
        ];
        Assert.Equal(order, test.Lines.Where(line => line.StartsWith("debug logic init, ")).Select(line => line["debug logic init, ".Length..]));
        Assert.IsType<BufferManage>(registry.GetLogic("BufferManage"));
        Assert.Null(registry.GetLogic("buffermanage"));

        registry.Shut();
        Assert.Null(registry.GetLogic("BufferManage"));
    }
}
