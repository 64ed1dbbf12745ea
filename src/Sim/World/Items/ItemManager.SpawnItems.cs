namespace Skarn.Sim;

/// <summary>The records of the spawn table: one class for each kind of item. They are shared and never change during a battle.</summary>
public sealed partial class ItemManager
{
    /// <summary>
    /// Where an item or NPC appears: scene units and whole degrees. Respawn tells places apart by identity, not by value.
    /// </summary>
    public sealed class SpawnTransform(int posX, int posY, int posZ, int angle)
    {
        public int posX = posX;
        public int posY = posY;
        public int posZ = posZ;
        public int angle = angle;
    }

    public abstract class SpawnItem
    {
        /// <summary>The kind of the object, see <see cref="LogicType"/>.</summary>
        public string logicType = "";
        public string itemKey = "";

        /// <summary>
        /// Who can trigger the item. Left at <see cref="RelationType.Self"/>, nobody can.
        /// </summary>
        public RelationType relationType;

        /// <summary>Radius of the body and of the area that triggers.</summary>
        public int colliderTriggerRadius;

        /// <summary>Milliseconds; 0 or less: for ever.</summary>
        public int lifeTime;

        // Names for the view.
        public string visual = "";
        public string bornEffect = "";
        public string pickEffect = "";
        public string destroyEffect = "";
        public string rebornEffect = "";
        public bool isCall;

        /// <summary>Milliseconds until the object appears anew at the point below; 0: never.</summary>
        public int bornMovePosTime;
        public int bornMovePosX;
        public int bornMovePosZ;
        public itemCategory itemCategory;

        /// <summary>Exactly at its place, even if that is taken.</summary>
        public bool forceCreatePos;

        // Of NPCs.
        public bool deadDontDestroy;
        public bool isFix;
        public bool cantDetect;
    }

    /// <summary>Picked at once.</summary>
    public sealed class bufferItem : SpawnItem
    {
        public string BufferConfigName = "";
    }

    /// <summary>Grants one of its skills.</summary>
    public sealed class skillItem : SpawnItem
    {
        /// <summary>The button whose skill it replaces.</summary>
        public int uiPos;
        public SSkillItemRandomSkill[] skills = [];
        public int pickTime;
    }

    /// <summary>The weight is percent.</summary>
    public record struct SSkillItemRandomSkill(int SkillConfigId, int ratio);

    /// <summary>An NPC.</summary>
    public sealed class liveItem : SpawnItem
    {
        /// <summary>The family that is counted for respawn: "None", "BBJ", "DDZ", "HB" or "CJY".</summary>
        public string npcType = "";

        /// <summary>Milliseconds; 0: no respawn.</summary>
        public int reliveCd;

        /// <summary>Most living NPCs of the family.</summary>
        public int MaxAmount;
        public int hp;
        public int maxHp;
        public int attack;
        public int speed;

        /// <summary>Percent of its creator's maximum hp that it has besides its own.</summary>
        public int maxHpOwnerFix;
        public int height;
        public int radius;

        /// <summary>Spawn name of what it drops when killed.</summary>
        public string DropPrefab = "";

        /// <summary>Buffer for its killer.</summary>
        public string BufferConfigName = "";
        public string aiConfigName = "";
        public bool canCollideByPlayer;
        public int damageSourceSpMul;
        public int cjyTakeDamage;
        public string[] initBufferList = [];
        public string hitTimeline = "";
    }

    /// <summary>Comes back after it was picked.</summary>
    public sealed class reGenerateItem : SpawnItem
    {
        public int reGenerateCd;
        public string cdTimeline = "";
        public string BufferConfigName = "";

        /// <summary>Below 1 it is picked at once.</summary>
        public int pickTime;
        public bool isCampFlag;

        /// <summary>Other records that may take this one's place when it is spawned.</summary>
        public RandomItemGroup[] m_randomGroups = [];

        /// <summary>The weight is percent.</summary>
        public record struct RandomItemGroup(string key, int ratio);
    }

    public sealed class obstacleItem : SpawnItem
    {
        public ObstacleType obstacleType;
        public int Circle_radius;

        public enum ObstacleType
        {
            Circle = 0,
            Circle_SeverDamage = 1,
        }
    }

    /// <summary>Gives players of its camp a buffer while they stand in it.</summary>
    public sealed class regionBuffItem : SpawnItem
    {
        public string bufferConfig = "";
        public string leaveBufferConfig = "";
        public int defaultCamp = -1;
    }

    /// <summary>What a killed player of the camp mode leaves behind.</summary>
    public sealed class CampDropItem : SpawnItem
    {
        public string flyEffectKey = "";

        /// <summary>Milliseconds in which its own camp clears it away.</summary>
        public int destroyPickTime;

        /// <summary>Floors that the other camp takes with it.</summary>
        public int floorCount;
        public int addScore;
    }

    /// <summary>Runs effects as long as it exists.</summary>
    public sealed class heartBeatItem : SpawnItem
    {
        public int UpdateStep = 100;
        public EffectDefineBuff[] effectDefineBuff = [];
    }
}
