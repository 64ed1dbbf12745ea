namespace Skarn.Sim;

/// <summary>Starts and ends the configured rules with the battle.</summary>
public sealed class RuleManager : ISimLogic
{
    readonly List<RuleTrigger> mTriggers = [];

    public override bool Init()
    {
        mTriggers.AddRange(Config.ruleTriggers);
        foreach (var trigger in mTriggers) trigger.Init();
        return true;
    }

    public override bool Shut()
    {
        foreach (var trigger in mTriggers) trigger.Shut();
        return true;
    }
}
