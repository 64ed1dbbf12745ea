using Skarn.Sim;

namespace Skarn.Client;

/// <summary>How far a player of the coming battle is.</summary>
public sealed class CampLoadInfo : BaseCardData
{
    bool m_finish;

    public string playerName = "";
    public int playerIconIndex, heroIndex, skinIndex;

    /// <summary>Percent.</summary>
    public int progress;
    public CampType campType = CampType.None;
    public bool isSelf;

    /// <summary>The local player comes back into a battle for which all others have long been ready.</summary>
    public bool continueGame;

    /// <summary>The card has reached 100 %.</summary>
    public event Action? finishLoading;

    public bool FinishLoading
    {
        set
        {
            if (value && !m_finish) finishLoading?.Invoke();
            m_finish = value;
        }
    }
}
