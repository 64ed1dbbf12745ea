namespace Skarn.Client;

/// <summary>Sets a number of the animator by chance for as long as the states inside this one last.</summary>
public sealed class RandomSetIntegerSmb : StateBehaviour
{
    public string m_param = "";

    /// <summary>What the number is otherwise.</summary>
    public int m_baseValue;
    public RandomItem[] m_randomItems = [];

    /// <summary>The shares should add up to 1; the last item takes what is left over.</summary>
    [Authored]
    public sealed class RandomItem
    {
        public float probe;
        public int value;
    }

    protected override void OnMachineEntered(Animator animator)
    {
        if (RandomValue(Random.Shared.NextSingle()) is var value && value != m_baseValue) animator.SetInt(m_param, value);
    }

    protected override void OnMachineLeft(Animator animator) => animator.SetInt(m_param, m_baseValue);

    internal int RandomValue(float t)
    {
        foreach (var item in m_randomItems)
        {
            if (t <= item.probe) return item.value;
            t -= item.probe;
        }
        return m_randomItems is [.., var last] ? last.value : m_baseValue;
    }
}
