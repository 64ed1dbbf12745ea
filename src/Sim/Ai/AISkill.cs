namespace Skarn.Sim;

/// <summary>Marks a player as aiming.</summary>
public static class AISkill
{
    public static void AimBegin(ObjectID player, int skillId, int dirAngle) => Engine.SetAttr(player, Attr.isAim, true);

    public static void AimEnd(ObjectID player) => Engine.SetAttr(player, Attr.isAim, false);
}
