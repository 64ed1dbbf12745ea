namespace Skarn.Client;

/// <summary>Which heroes have things to summon.</summary>
public static class SummonDatabase
{
    static readonly Dictionary<int, bool> m_hasSummons = [];

    static SummonDatabase() => Application.Ended += m_hasSummons.Clear;

    public static void SetHasSummon(int roleIndex, bool val) => m_hasSummons[roleIndex] = val;

    public static bool GetHasSummon(int roleIndex) => m_hasSummons.GetValueOrDefault(roleIndex);
}
