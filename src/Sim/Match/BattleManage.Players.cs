/*
 * Makes the player objects and afterwards follows their fights and deaths. CreatePlayer looks up
 * the hero, creates the object and lets the engine call InitPlayer, which writes the attributes;
 * InitTalent and InitJewel then add to a player who already exists. The fight state is the
 * outFight attribute together with one timer per player: ExitOutFightState clears the attribute
 * and winds the timer up, and HeartBeatCallbackReg sets it again. Deaths arrive through the
 * callback that OnPlayerCreate attaches to each new player, and their running total decides when
 * objects are spawned.
 */
namespace Skarn.Sim;

/// <summary>How players come into the battle, and what is kept of them: whether they fight, and how many died.</summary>
public sealed partial class BattleManage
{
    /// <summary>Milliseconds after which a player who did nothing more is out of the fight.</summary>
    const int FightTime = 3000;

    /// <summary>
    /// Deaths of all players together, so one who dies twice counts twice. Init sets it to 0.
    /// </summary>
    int mPlayerDeadCount;

    /// <summary>By player index. Players who were removed keep their place.</summary>
    public readonly List<ObjectID> mPlayerList = [];

    /// <summary>For each group the indexes of its players.</summary>
    public readonly List<List<int>> mGroupPlayerList = [];

    /// <summary>The new player, who is in no list yet; the Null id when there is no such hero.</summary>
    public ObjectID CreatePlayer(PlayerEntry entry)
    {
        var configName = Config.GetRoleConfigKey(entry.hero);
        // Asked before anything is created, so an unknown hero leaves nothing to undo.
        if (Config.GetRoleConfig(configName) is not { } role) return ObjectID.Null;

        var body = (SimCapsuleCollide)SimCollideFactory.get(SimCollideType.capsule);
        body.radius = role.radius;
        body.height = role.height;

        var born = entry.born.bornPosition;
        // The player whose uid the settings name as the main one is created by a call of its own;
        // place, body and callback are the same for both.
        var player = entry.uid == battleInfo.mainPlayerUid
            ? Engine.CreateMainPlayer(born.x, born.y, born.z, entry.born.bornAngle, body, InitPlayer)
            : Engine.CreateSimObject(LogicType.player, born.x, born.y, born.z, entry.born.bornAngle, body, forceCreatePos: false, InitPlayer);
        Engine.SetSpringer(player, true);
        Engine.logger.Debug($"BattleManage, create player, {player}, {entry.uid}, {entry.name}");
        return player;

        // The engine passes only the id, so this function brings along the entry and the hero's
        // configuration. The "this." below is needed: without it the name would mean this local
        // function itself.
        bool InitPlayer(ObjectID objId)
        {
            this.InitPlayer(objId, entry, configName, role);
            return true;
        }
    }

    /// <summary>
    /// Writes all the attributes a new player starts with. The camp depends on the mode: the player
    /// with index 4 in group 1 gets camp 1 in VantriDouble, but camp 5 in Vantri, where index + 1
    /// gives everybody a camp of his own.
    /// </summary>
    void InitPlayer(ObjectID player, PlayerEntry entry, string configName, SimRoleConfig role)
    {
        // In the escape mode everybody gets EscapePlayer, whatever the entry asks for; elsewhere
        // the entry's own choice counts, with NormalPlayer as the fallback.
        var aiConfigName = mBattleType == BattleType.VantriEscape ? SimAIConfig.EscapePlayer : entry.aiConfigName;
        if (aiConfigName == "") aiConfigName = SimAIConfig.NormalPlayer;

        // Without camps everybody is everybody's enemy.
        var camp = mBattleType is BattleType.VantriCamp or BattleType.VantriDouble ? entry.group : entry.index + 1;

        Engine.SetAttrs(player,
            (Attr.uid, entry.uid),
            (Attr.group, entry.group),
            (Attr.index, entry.index),
            (Attr.ai, entry.ai),
            (Attr.name, entry.name),
            (Attr.configName, configName),
            (Attr.level, entry.level),
            (Attr.alive, true),
            (Attr.camp, camp),
            (Attr.fatNeedMoveDistance, role.fatNeedMoveDistance),
            (Attr.moveRecoverHpMul, role.hpRecoverMulByMove),
            (Attr.hpRecoverStopTime, role.hpRecoverStopTime),
            (Attr.heRecoverValueByStopTime, role.heRecoverValueByStopTime),
            (Attr.bornPosition, entry.born.bornPosition),
            (Attr.bornAngle, entry.born.bornAngle),
            (Attr.aiConfig, aiConfigName));
        // Written for people as well as for computer players; the ai attribute tells them apart.
        Config.GetPlayerAIConfig(aiConfigName).WriteTo(player);
        // The base values stay as the level gives them. Talents and jewels go into separate "ex"
        // attributes, so either part can be read without the other.
        Engine.SetAttrs(player,
            (Attr.heroIndex, entry.hero),
            (Attr.skinIndex, entry.skin),
            (Attr.baseMaxHp, entry.values.baseMaxHp),
            (Attr.baseAttack, entry.values.baseAttack),
            (Attr.baseSpeed, entry.values.baseSpeed),
            (Attr.hp, entry.values.baseMaxHp),
            (Attr.maxHp, 1),    // PlayerManage works out the real one.
            (Attr.sp, 0),
            (Attr.maxSp, role.maxSp),
            (Attr.backShield, 0),
            (Attr.shield, 0),
            (Attr.vaMul, role.vaMul),
            (Attr.vaDamageMul, role.vaDamageMul),
            (Attr.suckBloodMul, 0),
            (Attr.gender, (int)role.specialProp.gender));
    }

    /// <summary>
    /// Runs once for each talent of the entry. A talent without an effect at this level is passed
    /// over silently.
    /// </summary>
    static void InitTalent(ObjectID player, int talentId, int talentLevel)
    {
        if (Config.GetTalentEffect(talentId, talentLevel) is not { } effect) return;
        foreach (var skill in effect.m_skills) SkillManager.Instance.AddSkillWithSkillName(skill, player, -1);
        foreach (var (prop, value) in effect.m_props)
        {
            // The value is added with its own sign, also for Skill1CdMul: to act like a jewel's
            // CoolDownReduce, which InitJewel negates, it must be negative in the configuration.
            // Properties without a line here give null and are skipped.
            var attrName = prop switch
            {
                TalentPropertyDefine.AttackMul => Attr.exAttackMul,
                TalentPropertyDefine.MaxHpMul => Attr.exMaxHpMul,
                TalentPropertyDefine.SpeedMul => Attr.exSpeedMul,
                TalentPropertyDefine.AddSpMul => Attr.exAddSpMul,
                TalentPropertyDefine.Skill1CdMul => Attr.exSkill1CdMul,
                TalentPropertyDefine.VaMul => Attr.exVaMul,
                TalentPropertyDefine.MoveRecoverHpMul => Attr.exMoveRecoverHpMul,
                TalentPropertyDefine.AddExpMul => Attr.exAddExpMul,
                TalentPropertyDefine.SuckBlood => Attr.exSuckBloodMul,
                TalentPropertyDefine.VaDamageMul => Attr.exVaDamageMul,
                TalentPropertyDefine.RandomBuffer => Attr.battleRandomBuffer,
                _ => null,
            };
            // Adds instead of setting, so that several sources pile up: talents with 5 and 3 for
            // one property leave 8.
            if (attrName != null) Engine.AddToAttr(player, attrName, value);
        }
    }

    /// <summary>
    /// Adds to mostly the same attributes as the talents do. An unknown jewel has no properties and
    /// changes nothing.
    /// </summary>
    static void InitJewel(ObjectID player, string jewelId)
    {
        foreach (var (property, _, value) in Config.GetJewelEffect(jewelId)?.m_props ?? [])
        {
            // The two properties that stand for a reduction change sign: a CoolDownReduce of 10
            // adds -10 to exSkill1CdMul, and BeDamageMul likewise lowers exBeDamageMul.
            var (attrName, change) = property switch
            {
                JewelPropertyType.AttackMul => (Attr.exAttackMul, value),
                JewelPropertyType.VaMul => (Attr.exVaMul, value),
                JewelPropertyType.VaDamageMul => (Attr.exVaDamageMul, value),
                JewelPropertyType.MaxHpMul => (Attr.exMaxHpMul, value),
                JewelPropertyType.MoveRecoverHpMul => (Attr.exMoveRecoverHpMul, value),
                JewelPropertyType.MoveRecoverHpRatioMul => (Attr.exMoveRecoverHpRatioMul, value),
                JewelPropertyType.SpeedMul => (Attr.exSpeedMul, value),
                JewelPropertyType.CoolDownReduce => (Attr.exSkill1CdMul, -value),
                JewelPropertyType.AddSpMul => (Attr.exAddSpMul, value),
                JewelPropertyType.BeDamageMul => (Attr.exBeDamageMul, -value),
                JewelPropertyType.SuckBloodMul => (Attr.exSuckBloodMul, value),
                _ => (null, 0),
            };
            if (attrName != null) Engine.AddToAttr(player, attrName, change);
        }
    }

    /// <summary>A talent gives some players a random buffer at the start.</summary>
    void GiveBattleRandomBuffer(ObjectID player)
    {
        // The attribute is only a switch: 1 and 3 both give a single buffer, 0 gives none.
        if (Engine.GetInt(player, Attr.battleRandomBuffer) <= 0) return;
        var buffers = Config.battleRandomBufferList;
        // The result is an index into the list, negative when nothing was drawn.
        var drawn = DrawByRatio(buffers, buffer => buffer.ratio);
        if (drawn < 0) Engine.logger.Error("终极天赋随机战场buffer不正确，没随机到");
        var bufferId = drawn < 0 ? "" : buffers[drawn].bufferId;

        mBufferManage.AddBuffer(player, player, bufferId);
        // Only the client's own player is announced to the view.
        if (player == Engine.mainPlayer) Engine.SendView(SimCustomID.battleRandomBuffer, bufferId);
    }

    /// <summary>Whether the player is out of the fight.</summary>
    public static bool OutFightState(ObjectID role) => Engine.GetInt(role, Attr.outFight) == 1;

    /// <summary>Puts a player into the fight, which it leaves 3 seconds after the last call.</summary>
    public void ExitOutFightState(ObjectID role)
    {
        if (Engine.GetSimObjectType(role) != SimObjectType.player) return;
        // The timer is found by its callback, so a player has at most one.
        var timer = Engine.GetHeartBeatId(role, HeartBeatCallbackReg);
        // A further call starts the full time again: calls at 0 and at 2000 milliseconds end the
        // fight at 5000, not at 3000.
        if (timer.IsNull) Engine.AddHeartOnce(role, HeartBeatCallbackReg, FightTime);
        else Engine.ResetHeartBeat(timer, FightTime, 1);
        Engine.SetAttr(role, Attr.outFight, 0);
        // Sent on each call, also when the player was fighting already, so receivers must bear
        // repeats.
        Engine.CommandToObject(SimCommand.inFight.Create(role));
    }

    static void HeartBeatCallbackReg(ObjectID player, int sepTime, VarList paras)
    {
        // Whoever is out already gets no second outFight command.
        if (OutFightState(player)) return;
        Engine.SetAttr(player, Attr.outFight, 1);
        Engine.CommandToObject(SimCommand.outFight.Create(player));
    }

    /// <summary>
    /// The callback is attached for beKilled alone, which is why OnCommand counts without looking
    /// at the command.
    /// </summary>
    void OnPlayerCreate(object? sender, SimObjectEventArgs e) => Engine.AddCommandCallback(e.objId, SimCommandID.beKilled, OnCommand);

    void OnCommand(SimCommand.Para para)
    {
        mPlayerDeadCount++;
        foreach (var (count, configName, x, z, angle) in Config.createNpcByPlayerDead)
        {
            // Compares for equality, so a row with count 3 spawns at the third death and not again
            // at the fourth. Several rows with the same count all spawn, each at height 0.
            if (count == mPlayerDeadCount) mItemManager.SpawnObject(configName, new(x, 0, z, angle));
        }
    }

    /// <summary>
    /// Shows a number or word above the target.
    /// The view of <paramref name="player"/> decides how it looks.
    /// </summary>
    public void SendBalloon(BalloonType balloonType, ObjectID player, ObjectID target, int? value = null)
    {
        // Other kinds of target get no balloon.
        if (Engine.GetLogicType(target) is not (LogicType.player or LogicType.npc or LogicType.liveItem)) return;
        // A value of 0 is a number and is sent; only null gives the shorter message.
        if (value is { } number) Engine.SendView(SimCustomID.sendBalloon, (short)balloonType, player, target, number);
        else Engine.SendView(SimCustomID.sendBalloon, (short)balloonType, player, target);
    }
}
