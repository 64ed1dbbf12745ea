namespace Skarn.Sim;

/// <summary>
/// Speed, attack and maximum hp: worked out anew whenever one of their parts changes.
/// A model that the player has turned into changes the base values, and usually ("fixReplaceProp") lets no multiplier count.
/// </summary>
public sealed partial class PlayerManage
{
    const int LeastSpeed = 50;

    /// <summary>What the player has turned into, or none. A name without a model fails the change that asked.</summary>
    static SpecialRoleConfig? ModelOf(ObjectID player) =>
        Engine.GetText(player, Attr.replaceModel) is { Length: > 0 } name ? Config.dictionarySpecialRoleConfig[name] : null;

    static void OnPlayerSpeedChanged(AttrCallbackPara para) => RefreshPlayerSpeed(para.objId, ModelOf(para.objId));

    static void OnPlayerAttackChanged(AttrCallbackPara para) => RefreshPlayerAttack(para.objId, ModelOf(para.objId));

    static void OnPlayerMaxHpChanged(AttrCallbackPara para) => RefreshPlayerMaxHp(para.objId, ModelOf(para.objId));

    static void OnPlayerLevelChanged(AttrCallbackPara para)
    {
        var model = ModelOf(para.objId);
        RefreshPlayerAttack(para.objId, model);
        RefreshPlayerMaxHp(para.objId, model);
        RefreshPlayerSpeed(para.objId, model);
    }

    static void RefreshPlayerSpeed(ObjectID player, SpecialRoleConfig? model = null)
    {
        var value = GetBaseValueByConfigAndSource(model?.speed, Engine.GetInt(player, Attr.baseSpeed));
        if (MultipliersCount(player, model)) value = value * (Engine.GetInt(player, Attr.speedMul) + Engine.GetInt(player, Attr.exSpeedMul) + 100) / 100;
        var speed = Math.Max(value, LeastSpeed);
        Engine.SetAttr(player, Attr.speed, speed);

        // Who walks goes on at the new speed.
        if (Engine.GetMoveType(player) != MoveType.moveTarget) return;
        if (Engine.GetBool(player, Attr.ai)) AiStateMachine.Instance.RefreshPatrolMove(player);
        else Engine.Move(player, Engine.GetMoveAngle(player), speed);
    }

    static void RefreshPlayerAttack(ObjectID player, SpecialRoleConfig? model = null)
    {
        var attack = GetBaseValueByConfigAndSource(model?.attack, LevelGain(player, SimRoleConfig.UpgradeConfigType.GetAttack) + Engine.GetInt(player, Attr.baseAttack));
        if (MultipliersCount(player, model))
        {
            attack = attack * (Engine.GetInt(player, Attr.damageMul) + Engine.GetInt(player, Attr.exAttackMul) + 100) / 100;
            attack = attack * (Engine.GetInt(player, Attr.damageMul2) + 100) / 100;
        }
        Engine.SetAttr(player, Attr.attack, attack);
    }

    /// <summary>The player keeps its share of hp, in whole percent; who lives keeps 1 % at least.</summary>
    static void RefreshPlayerMaxHp(ObjectID player, SpecialRoleConfig? model = null)
    {
        var (hp, maxHp) = (Engine.GetInt(player, Attr.hp), Engine.GetInt(player, Attr.maxHp));
        var percent = maxHp > 0 ? hp * 100 / maxHp : 0;
        if (percent == 0 && hp > 0) percent = 1;

        maxHp = GetBaseValueByConfigAndSource(model?.MaxHp, LevelGain(player, SimRoleConfig.UpgradeConfigType.GetHp) + Engine.GetInt(player, Attr.baseMaxHp));
        if (MultipliersCount(player, model)) maxHp = (Engine.GetInt(player, Attr.maxHpMul) + Engine.GetInt(player, Attr.exMaxHpMul) + 100) * maxHp / 100;
        if (maxHp == 0) maxHp = 1;

        hp = maxHp * percent / 100;
        if (hp == 0 && percent != 0) hp = 1;
        Engine.SetAttr(player, Attr.maxHp, maxHp);
        Engine.SetAttr(player, Attr.hp, hp);
    }

    static int LevelGain(ObjectID player, SimRoleConfig.UpgradeConfigType type) =>
        Config.GetCurUpgradeConfig(Engine.GetInt(player, Attr.playerLevel), type, Engine.GetInt(player, Attr.heroIndex));

    static bool MultipliersCount(ObjectID player, SpecialRoleConfig? model) => model == null || Engine.GetInt(player, Attr.fixReplaceProp) == 0;
}
