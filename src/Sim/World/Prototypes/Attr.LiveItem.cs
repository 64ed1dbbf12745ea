namespace Skarn.Sim;

// Further attributes of NPCs.
public static partial class Attr
{
    public const string npcType = "npcType";
    public const string canCollideByPlayer = "canCollideByPlayer";
    public const string reliveCd = "reliveCd";
    public const string MaxAmount = "MaxAmount";
    public const string damageSourceSpMul = "damageSourceSpMul";
    public const string cjyTakeDamage = "cjyTakeDamage";
    public const string cjyCamp0Damage = "cjyCamp0Damage";
    public const string cjyCamp1Damage = "cjyCamp1Damage";
    public const string height = "height";
    public const string dropItemName = "dropItemName";
    public const string bornPosX = "bornPosX";
    public const string bornPosY = "bornPosY";
    public const string bornPosZ = "bornPosZ";
    public const string maxHpOwnerFix = "maxHpOwnerFix";
    public const string cantDetect = "cantDetect";
    public const string SurpriseTimeline = "SurpriseTimeline";
}
