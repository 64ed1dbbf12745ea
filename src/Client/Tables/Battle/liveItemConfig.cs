namespace Skarn.Client;

/// <summary>An NPC.</summary>
public sealed class liveItemConfig : netItemConfig
{
    public NpcType npc;
    public bool canCollideByPlayer;
    public int HP;
    public int maxHp;
    public int attack;
    public int speed;
    public int maxHpOwnerFix;
    public int damageSourceSpMul;
    public int cjyTakeDamage;
    public int height;
    public int radius;

    /// <summary>Milliseconds.</summary>
    public int ReliveCD;
    public int MaxAmount;

    /// <summary>What it drops when killed.</summary>
    public bufferItemConfig? dropPrefabNameData;

    /// <summary>Read by nobody.</summary>
    public string dropPrefab = "";

    /// <summary>For its killer.</summary>
    public bufferItemConfig? buffer;
    public AIConfig? aiConfig;

    /// <summary>Read by nobody.</summary>
    public string aiConfigKey = "";
    public string hitTimeline = "";
    public string[] initBufferList = [];

    /// <summary>The families that are counted for respawn.</summary>
    public enum NpcType
    {
        None = 0,
        BBJ = 1,
        DDZ = 2,
        HB = 3,
        CJY = 4,
    }
}
