namespace Skarn.Sim;

// Further attributes of items.
public static partial class Attr
{
    public const string createSource = "createSource";
    public const string relationType = "relationType";
    public const string itemKey = "itemKey";
    public const string itemCategory = "itemCategory";
    public const string isCall = "isCall";
    public const string lifeTime = "lifeTime";
    public const string relation = "relation";
    public const string visual = "visual";
    public const string bornEffect = "bornEffect";
    public const string pickEffect = "pickEffect";
    public const string destroyEffect = "destroyEffect";
    public const string rebornEffect = "rebornEffect";
    public const string bornMovePosHB = "bornMovePosHB";

    public const string BufferConfigName = "BufferConfigName";
    public const string pickTime = "pickTime";
    public const string reGenerateCd = "reGenerateCd";
    public const string radius = "radius";
    public const string angle = "angle";
    public const string cdTimeline = "cdTimeline";
    public const string isCampFlag = "isCampFlag";
    public const string uiPos = "uiPos";
    public const string SkillConfigId = "SkillConfigId";
    public const string obstacleType = "obstacleType";
    public const string leaveBufferConfigName = "leaveBufferConfigName";
    public const string flyEffectKey = "flyEffectKey";
    public const string destroyPickTime = "destroyPickTime";
    public const string floorCount = "floorCount";
    public const string addScore = "addScore";
}
