/*
 * Builds the battle's rule modules, starts and shuts them in the order of the list, and finds them
 * by class name. Init registers the whole list before it runs the first module's own Init, so a
 * module can already fetch one that stands later, as SceneRegionManage does with BufferManage. A
 * module that throws or returns false is logged and stays registered, and the next one still gets
 * its turn.
 */
namespace Skarn.Sim;

sealed class SimLogicManage : ISimLogicManage
{
    /// <summary>
    /// Enumerates in the order of adding, which is therefore the order of starting and shutting.
    /// The key is the bare class name, the same that Module&lt;T&gt;() asks for.
    /// </summary>
    readonly OrderedDictionary<string, ISimLogic> mLogicList = [];

    /// <summary>All modules of a battle. The engine calls their handlers in this order, on every peer.</summary>
    static ISimLogic[] CreateLogics() =>
    [
        new ConfigManage(),
        new BattleManage(),
        new SceneRegionManage(),
        new OperationManage(),
        new BufferManage(),
        new SkillManager(),
        new SkillCountManager(),
        new CooldownManager(),
        new PlayerManage(),
        new FrameTimeEventManager(),
        new ColliderTriggerManager(),
        new ItemManager(),
        new BulletManager(),
        new FightManager(),
        new PropItemManager(),
        new PathFindingManager(),
        new AiManager(),
        new GMCommandManager(),
        new ReliveManage(),
        new MultiKillManager(),
        new PlayerUpgradeManager(),
        new BossManage(),
        new NoticeManager(),
        new RuleManager(),
    ];

    public override bool Init()
    {
        foreach (var logic in CreateLogics()) AddLogic(logic);
        foreach (var (name, logic) in mLogicList) Run("init", name, logic.Init);
        return true;
    }

    public override bool Shut()
    {
        foreach (var (name, logic) in mLogicList) Run("shut", name, logic.Shut);
        mLogicList.Clear();
        return true;
    }

    public override ISimLogic? GetLogic(string name) => mLogicList.GetValueOrDefault(name);

    void AddLogic(ISimLogic logic)
    {
        var name = logic.GetType().Name;
        // The first module of a name stays; a second one is dropped and never initialised.
        if (!mLogicList.TryAdd(name, logic)) Engine.logger.Error("add logic failed, exists same logic:" + name);
    }

    /// <summary>A module that fails must not cost the others their turn.</summary>
    static void Run(string step, string name, Func<bool> action)
    {
        Engine.logger.Debug($"logic {step}, {name}");
        var succeeded = false;
        try
        {
            succeeded = action();
        }
        catch (Exception e)
        {
            Engine.logger.Exception(e);
        }
        // Reached after an exception too, so a throwing module leaves two entries: the exception
        // and this line with its name.
        if (!succeeded) Engine.logger.Error($"logic {step} failed, {name}");
    }
}
