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

    /// <summary>Must be above 0 for bots: one that is interrupted on its way to an item sets out for it again only after it has wanted to go elsewhere.</summary>
    public int aiRandomPatrolRadius;
    public int aiRandomRunRadius;
    public int surpriseTime;
    public int aiSearchEnemyRadius;
    public int aiChaseItemSearchEnemyRadius;
    public int aiMaxChaseRadius;
    public int defaultPathID;
    public int maxAttackCount;

    /// <summary>Gives the values to an object.</summary>
    public void WriteTo(ObjectID objId) =>
        Engine.SetAttrs(objId,
            (Attr.aiTemplate, (int)aiTemplate),
            (Attr.aiDefaultState, (int)defaultAiState),
            (Attr.aiMinIdleWaitTime, minAiIdleWaitTime),
            (Attr.aiMaxIdleWaitTime, maxAiIdleWaitTime),
            (Attr.aiRandomPatrolRadius, aiRandomPatrolRadius),
            (Attr.aiRandomRunRadius, aiRandomRunRadius),
            (Attr.aiSurpriseTime, surpriseTime),
            (Attr.aiSearchEnemyRadius, aiSearchEnemyRadius),
            (Attr.aiDefaultPathID, defaultPathID),
            (Attr.aiMaxAttackCount, maxAttackCount),
            (Attr.aiChaseItemSearchEnemyRadius, aiChaseItemSearchEnemyRadius),
            (Attr.aiMaxChaseRadius, aiMaxChaseRadius));
}
