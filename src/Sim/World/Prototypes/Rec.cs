namespace Skarn.Sim;

/// <summary>Names of records.</summary>
public static class Rec
{
    // Of players.
    public const string beDamageIncreased = "beDamageIncreased";  // BeDamageIncreasedCol
    public const string recAiPath = "recAiPath";                  // x, y, z; also of NPCs
    public const string recAiPatrolPath = "recAiPatrolPath";      // x, y, z; also of NPCs
    public const string bufferRec = "bufferRec";                  // BufferRecCol; also of NPCs
    public const string bufferOnlyOneRec = "bufferOnlyOneRec";    // also of NPCs
    public const string cooldownRec = "cooldownRec";              // CooldownRecCol
    public const string playerBeDamgeRec = "playerBeDamgeRec";    // PlayerBeDamgeRecCol
    public const string skillRec = "skillRec";                    // SkillRecCol
    public const string skillCountRec = "skillCountRec";          // SkillCountRecCol
    public const string pickFlowRec = "pickFlowRec";
    public const string canBeSeeRec = "canBeSeeRec";

    // Of the scene.
    public const string floorOccupyRec = "floorOccupyRec";
    public const string sugarRec = "sugarRec";                    // SugarRecCol
    public const string lavaRec = "lavaRec";
    public const string CreateRandomPositionRecord = "CreateRandomPositionRecord";
    public const string waitRegenerateRec = "waitRegenerateRec";
    public const string CampFlagRec = "CampFlagRec";              // CampFlagRecCol

    // Of bullets.
    public const string hitedObjRec = "hitedObjRec";

    // Of items and NPCs.
    public const string pickerRec = "pickerRec";
}
