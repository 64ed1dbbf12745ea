namespace Skarn.Client;

/// <summary>
/// Lets players see which lucky buffer a talent has brought them. It is drawn already: the wheel only shows it. All goes by the battle's
/// clock, so whoever comes late sees the rest.
/// </summary>
public static class TurntableManager
{
    static TurntableSetting? m_setting;
    static TurntableState mCurrState;
    /// <summary>Degrees, chosen when the last lap begins.</summary>
    static float mTargetAngle;
    static int bufferIndex;
    static string bufferId = "";
    static float curAngle;
    static TurntableWindow? turntableWindow;

    public enum TurntableState
    {
        none = 0,
        TurnAround = 1,
        LastLap = 2,
        Effect = 3,
    }

    public static float TargetAngle => mTargetAngle;

    internal static void Register(TurntableSetting setting) => m_setting = setting;

    /// <summary>A battle may end while the wheel turns, and the next one has a wheel of its own.</summary>
    internal static void Release(TurntableSetting setting)
    {
        if (m_setting != setting) return;
        (m_setting, turntableWindow, mCurrState) = (null, null, TurntableState.none);
    }

    public static void ShowTurntable(VarList args)
    {
        bufferId = args.GetString(0);
        bufferIndex = BattleRandomBufferDatabase.GetIndexById(bufferId);
        if (bufferIndex < 0) return;
        WindowDatabase.ShowWindow<TurntableWindow>(static window =>
        {
            turntableWindow = window;
            ChangeTurntableState(TurntableState.TurnAround);
        });
    }

    public static void ChangeTurntableState(TurntableState state)
    {
        if (state == mCurrState) return;
        if (state == TurntableState.LastLap) mTargetAngle = GetTargetAngle(bufferIndex);
        mCurrState = state;
        if (turntableWindow) turntableWindow.ChangeTurntableState(state);
    }

    /// <summary>Whole degrees somewhere inside the buffer's sector, a little off its borders. The middle of the first sector is 0.</summary>
    public static float GetTargetAngle(int index)
    {
        if (BattleRandomBufferDatabase.GetAllRatios() is not { } ratios || index < 0 || index >= ratios.Length) return 0;
        var sectors = Array.ConvertAll(ratios, ratio => ratio / 100 * 360);
        var low = sectors[..index].Sum() - sectors[0] / 2;
        return MathF.Truncate(float.Lerp(low + 2, low + sectors[index] - 1, Random.Shared.NextSingle()));
    }

    public static string GetTipStr() => TextManager.GetText("turntableBuffer", TextManager.GetText(bufferId));

    internal static void Update()
    {
        if (m_setting is not { } setting) return;
        var now = MatchTime.currentTime;
        switch (mCurrState)
        {
            case TurntableState.TurnAround when now >= setting.turnAroundTime:
                ChangeTurntableState(TurntableState.LastLap);
                break;
            case TurntableState.LastLap when turntableWindow:
                var lap = (now - setting.turnAroundTime) / setting.lastLapTime;
                curAngle = float.Lerp(0, mTargetAngle - 360, Math.Clamp(lap, 0, 1));
                if (lap >= 1) ChangeTurntableState(TurntableState.Effect);
                turntableWindow.SetAngle(curAngle);
                break;
            case TurntableState.Effect when now >= MatchTime.waitTime && turntableWindow:
                turntableWindow.Close();
                break;
        }
    }
}
