using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The battle's clock as players see it, in seconds unless a name says otherwise.</summary>
public static class MatchTime
{
    static ShowType m_ShowType;
    static float m_BattleTime, m_WaitStartTime, m_waitTime, m_frameDuration;

    static MatchTime()
    {
        Reset();
        Application.Ended += Reset;
    }

    public enum ShowType
    {
        /// <summary>The time that has passed.</summary>
        Pass,
        Left,
        None,
    }

    static void Reset()
    {
        m_ShowType = ShowType.Left;
        m_BattleTime = m_WaitStartTime = 0;
        m_waitTime = 1;
        m_frameDuration = 0.5f;
    }

    /// <summary>At the start of each battle, when its rules are loaded.</summary>
    public static void SetBattleTime(BattleType type, float battleTime)
    {
        m_ShowType = type == BattleType.VantriEscape ? ShowType.Pass : ShowType.Left;
        m_BattleTime = battleTime;
        // The battle tells the wait only once, when the scene may still be loading.
        if (MatchFightConfig.GetConfig(type.ToString()) is { } config) m_waitTime = m_WaitStartTime = config.waitStartTime;
    }

    /// <summary>Before it the player's input counts for nothing. Set it in milliseconds.</summary>
    public static float waitTime
    {
        get => m_waitTime * 0.001f;
        set => m_waitTime = value;
    }

    public static ShowType showType => m_ShowType;

    /// <summary>0 without a battle, as is the next.</summary>
    public static float currentTime => currentTickTime * 0.001f;

    /// <summary>Milliseconds.</summary>
    public static int currentTickTime => ISimEngine.Instance == null ? 0 : SimClientNetManager.Instance.simTick;

    public static float leftTime => Math.Max(m_BattleTime - currentTime, 0);

    public static float showTime => m_ShowType == ShowType.Left ? leftTime : currentTime;

    /// <summary>What a full clock shows.</summary>
    public static float maxShowTime => m_ShowType == ShowType.Left ? m_BattleTime - m_WaitStartTime / 1000 : m_BattleTime;

    /// <summary>Of one frame of the battle; the last battle's when none runs.</summary>
    public static float frameDuration
    {
        get
        {
            if (ISimEngine.Instance is { } engine) m_frameDuration = engine.frameTick == 0 ? 0.0067f : engine.frameTick * 0.001f;
            return m_frameDuration;
        }
    }
}
