namespace Skarn.Client;

/// <summary>Something to reach. Each kind counts another thing that the server knows of the player; the server alone says when it is complete.</summary>
public abstract class AchieveData : DataAsset
{
    public enum Order { canComplete, inProgress, complete }

    public int id;
    [TextKey]
    public string title = "", desc = "";
    public int maxValue;
    public Reward[] rewards = [];

    public sealed class Reward
    {
        public ToolItemData? item;
        public int amount;
    }

    // While the game runs.
    QxObject? m_Source;

    public event Action<AchieveData>? onChanged;

    public int curValue { get; private set; }
    public bool hasComplete { get; private set; }

    public bool isReached => curValue >= maxValue;

    /// <summary>The reward can be taken.</summary>
    public bool canComplete => !hasComplete && isReached;

    /// <summary>What waits for the player comes first.</summary>
    public Order order => hasComplete ? Order.complete : isReached ? Order.canComplete : Order.inProgress;

    public AchieveData CreateInstance()
    {
        var copy = (AchieveData)MemberwiseClone();
        copy.maxValue = Math.Max(maxValue, 1);
        return copy;
    }

    /// <summary>How far the player is.</summary>
    protected abstract int Count(QxObject player);
    protected abstract void Listen(QxObject player);
    protected abstract void StopListening(QxObject player);

    /// <summary>Counts from now on, unless there is nothing more to reach.</summary>
    public void BindData(QxObject player, bool complete)
    {
        UnBindData();
        hasComplete = complete;
        if (complete)
        {
            curValue = maxValue;
            return;
        }
        m_Source = player;
        Listen(player);
        RefreshOnBind();
    }

    public void UnBindData()
    {
        if (m_Source != null) StopListening(m_Source);
        m_Source = null;
    }

    public void SetComplete()
    {
        UnBindData();
        (hasComplete, curValue) = (true, maxValue);
        onChanged?.Invoke(this);
    }

    void RefreshOnBind()
    {
        if (m_Source != null) curValue = Math.Clamp(Count(m_Source), 0, maxValue);
    }

    protected void SetChanged()
    {
        RefreshOnBind();
        onChanged?.Invoke(this);
    }
}
