namespace Skarn.Sim;

/// <summary>
/// Names of attributes. One that several kinds of objects have stands where it comes first: players, scene, bullets, items, NPCs.
/// Most of those that begin with "cant" and their like are counters: what blocks adds 1, its end takes 1 away.
/// </summary>
public static partial class Attr
{
    public const string uid = "uid";
    public const string group = "group";
    public const string index = "index";
    public const string ai = "ai";
    public const string name = "name";
    public const string configName = "configName";
    public const string level = "level";
    public const string alive = "alive";
    public const string camp = "camp";
    public const string isAim = "isAim";

    public const string fatNeedMoveDistance = "fatNeedMoveDistance";
    public const string hpRecoverByFatMove = "hpRecoverByFatMove";
    public const string hpRecoverStopTime = "hpRecoverStopTime";
    public const string heRecoverValueByStopTime = "heRecoverValueByStopTime";
    public const string stopTime = "stopTime";

    public const string replaceModel = "replaceModel";
    public const string lastKiller = "lastKiller";
    public const string lastDamager = "lastDamager";
    public const string curChargeSkillID = "curChargeSkillID";
    public const string curChargBeginTime = "curChargBeginTime";
    public const string killRatioLevel = "killRatioLevel";
    public const string reliveTime = "reliveTime";
    public const string playerLevel = "playerLevel";
    public const string playerExp = "playerExp";
    public const string rushAngle = "rushAngle";
    public const string ignoreClientMove = "ignoreClientMove";
    public const string grassId = "grassId";
    public const string autoSkillHb = "autoSkillHb";
    public const string autoSkillId = "autoSkillId";
    public const string bornPosition = "bornPosition";
    public const string bornAngle = "bornAngle";
    public const string battleRandomBuffer = "battleRandomBuffer";
    public const string floorOccupyCount = "floorOccupyCount";

    public const string aiConfig = "aiConfig";
    public const string aiTemplate = "aiTemplate";
    public const string aiState = "aiState";
    public const string aiTargetType = "aiTargetType";
    public const string aiTarget = "aiTarget";
    public const string aiTargetPos = "aiTargetPos";
    public const string aiMoveTargetPos = "aiMoveTargetPos";
    public const string aiTryCollideMove = "aiTryCollideMove";
    public const string aiSuccessFindPath = "aiSuccessFindPath";
    public const string aiDefaultState = "aiDefaultState";
    public const string aiMinIdleWaitTime = "aiMinIdleWaitTime";
    public const string aiMaxIdleWaitTime = "aiMaxIdleWaitTime";
    public const string aiRandomPatrolRadius = "aiRandomPatrolRadius";
    public const string aiRandomRunRadius = "aiRandomRunRadius";
    public const string aiSurpriseTime = "aiSurpriseTime";
    public const string aiSearchEnemyRadius = "aiSearchEnemyRadius";
    public const string aiDefaultPathID = "aiDefaultPathID";
    public const string aiCurAttackCount = "aiCurAttackCount";
    public const string aiMaxAttackCount = "aiMaxAttackCount";
    public const string aiChaseItemSearchEnemyRadius = "aiChaseItemSearchEnemyRadius";
    public const string aiMaxChaseRadius = "aiMaxChaseRadius";
    public const string aiChaseBeginPosX = "aiChaseBeginPosX";
    public const string aiChaseBeginPosY = "aiChaseBeginPosY";
    public const string aiChaseBeginPosZ = "aiChaseBeginPosZ";
    public const string aiLastChaseUpdateTime = "aiLastChaseUpdateTime";
    public const string aiCurSkillRange = "aiCurSkillRange";
    public const string aiLastChaseSetPathTime = "aiLastChaseSetPathTime";

    public const string heroIndex = "heroIndex";
    public const string skinIndex = "skinIndex";
    public const string baseMaxHp = "baseMaxHp";
    public const string baseAttack = "baseAttack";
    public const string baseSpeed = "baseSpeed";
    public const string propItem = "propItem";
    public const string recordBullet = "recordBullet";
    public const string deadDontDestroy = "deadDontDestroy";
    public const string isFix = "isFix";
    public const string actionSet = "actionSet";

    public const string hp = "hp";
    public const string maxHp = "maxHp";
    public const string sp = "sp";
    public const string maxSp = "maxSp";
    public const string backShield = "backShield";
    public const string shield = "shield";
    public const string vaMul = "vaMul";
    public const string vaDamageMul = "vaDamageMul";
    public const string viewRangeAdd = "viewRangeAdd";
    public const string suckBloodMul = "suckBloodMul";
    public const string lastSuckBloodEffectTime = "lastSuckBloodEffectTime";
    public const string speed = "speed";
    public const string attack = "attack";
    public const string damageMul = "damageMul";
    public const string damageMul2 = "damageMul2";
    public const string beDamageMul = "beDamageMul";
    public const string speedMul = "speedMul";
    public const string maxHpMul = "maxHpMul";
    public const string scaleMul = "scaleMul";
    public const string moveRecoverHpMul = "moveRecoverHpMul";
    public const string backBeDamageMul = "backBeDamageMul";

    public const string score = "score";
    public const string propScore = "propScore";
    public const string invisible = "invisible";
    public const string cantInvisible = "cantInvisible";
    public const string transparent = "transparent";

    public const string killCount = "killCount";
    public const string assist = "assist";
    public const string deathCount = "deathCount";
    public const string multikill = "multikill";
    public const string killCountInOneLife = "killCountInOneLife";
    public const string tripleKill = "tripleKill";
    public const string quadraKill = "quadraKill";
    public const string pentaKill = "pentaKill";
    public const string godKill = "godKill";
    public const string boolGodKill = "boolGodKill";
    public const string multiKillHb = "multiKillHb";

    public const string skill1CdMul = "skill1CdMul";
    public const string exAttackMul = "exAttackMul";
    public const string exMaxHpMul = "exMaxHpMul";
    public const string exSpeedMul = "exSpeedMul";
    public const string exAddSpMul = "exAddSpMul";
    public const string exSkill1CdMul = "exSkill1CdMul";
    public const string exVaMul = "exVaMul";
    public const string exVaDamageMul = "exVaDamageMul";
    public const string exMoveRecoverHpMul = "exMoveRecoverHpMul";
    public const string exMoveRecoverHpRatioMul = "exMoveRecoverHpRatioMul";
    public const string exAddExpMul = "exAddExpMul";
    public const string exBeDamageMul = "exBeDamageMul";
    public const string exSuckBloodMul = "exSuckBloodMul";
    public const string gender = "gender";

    public const string cantMove = "cantMove";
    public const string cantUseSkill = "cantUseSkill";
    public const string cantRotate = "cantRotate";
    public const string cantBeKill = "cantBeKill";
    public const string damageImmunity = "damageImmunity";
    public const string spChargeLimit = "spChargeLimit";
    public const string spChargeMul = "spChargeMul";
    public const string fixReplaceProp = "fixReplaceProp";
    public const string canOccupyFloor = "canOccupyFloor";
    public const string cantCollide = "cantCollide";
    public const string cantCollideByBullet = "cantCollideByBullet";
    public const string stun = "stun";
    public const string root = "root";
    public const string silent = "silent";
    public const string outFight = "outFight";
    public const string bHudStillBuffName = "bHudStillBuffName";
}
