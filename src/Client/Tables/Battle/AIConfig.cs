using Skarn.Sim;

namespace Skarn.Client;

/// <summary>One kind of NPC or computer player. The simulation knows it by the asset's name. Times are milliseconds.</summary>
public sealed class AIConfig : DataAsset
{
    public AiTemplateType aiTemplate;
    public AiState defaultAiState;
    public int minAiIdleWaitTime;
    public int maxAiIdleWaitTime;
    public int surpriseTime;
    public int aiRandomPatrolRadius;
    public int aiRandomRunRadius;
    public int aiSearchEnemyRadius;
    public int aiChaseItemSearchEnemyRadius;
    public int aiMaxChaseRadius;
    public int defaultPathID;
    public int maxAttackCount;
}
