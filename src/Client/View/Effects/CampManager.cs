using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The local player's camp. It stays until the next battle.</summary>
public static class CampManager
{
    static CampType m_Camp;

    static CampManager() => Application.Ended += static () => (m_Camp, campChangeEvent) = (CampType.Blue, null);

    /// <summary>Also when it is the same again.</summary>
    public static event Action<CampType>? campChangeEvent;

    public static CampType camp => m_Camp;

    public static void SetCamp(CampType camp)
    {
        m_Camp = camp;
        campChangeEvent?.Invoke(camp);
    }
}
