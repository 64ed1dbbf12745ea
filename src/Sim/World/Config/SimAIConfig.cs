namespace Skarn.Sim;

/// <summary>One kind of computer player or NPC. The values seed the attributes of its objects.</summary>
public sealed class SimAIConfig
{
    // Keys of the kinds that the rules name themselves.
    public const string NormalPlayer = "AIConfigNormalPlayer";
    public const string EscapePlayer = "AIConfigEscapePlayer";

    public AiTemplateType aiTemplate;
    public AiState defaultAiState;
    public int minAiIdleWaitTime;
    public int maxAiIdleWaitTime;
    public int aiRandomPatrolRadius;
    public int aiRandomRunRadius;
    public int surpriseTime;
    public int aiSearchEnemyRadius;
    public int aiChaseItemSearchEnemyRadius;
    public int aiMaxChaseRadius;
    public int defaultPathID;
    public int maxAttackCount;
}
