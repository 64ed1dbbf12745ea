namespace Skarn.Sim;

/// <summary>A configured rule: when its conditions hold, its actions run. It decides itself when to look; none exists yet.</summary>
public abstract class RuleTrigger
{
    protected readonly List<RuleCondition> m_Conditions = [];
    protected readonly List<RuleAction> m_ConditionActions = [];
    protected readonly List<RuleAction> m_Actions = [];

    protected abstract void OnInit();
    protected abstract void OnShut();

    /// <summary>Its parts first.</summary>
    public void Init()
    {
        foreach (var condition in m_Conditions) condition.OnInit();
        foreach (var action in m_ConditionActions) action.OnInit();
        foreach (var action in m_Actions) action.OnInit();
        OnInit();
    }

    public void Shut()
    {
        foreach (var condition in m_Conditions) condition.OnShut();
        foreach (var action in m_ConditionActions) action.OnShut();
        foreach (var action in m_Actions) action.OnShut();
        OnShut();
    }
}

public abstract class RuleCondition
{
    public abstract void OnInit();
    public abstract void OnShut();
}

public abstract class RuleAction
{
    public abstract void OnInit();
    public abstract void OnShut();
}
