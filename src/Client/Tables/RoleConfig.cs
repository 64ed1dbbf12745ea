using Skarn.Sim;

namespace Skarn.Client;

/// <summary>One hero. The asset's name is the role key, <see cref="roleIndex"/> the number by which servers know it.</summary>
public sealed class RoleConfig : DataAsset
{
    public int roleIndex;

    // For the battle.
    public int height;
    public int radius;

    /// <summary>By hero level, from 0.</summary>
    public BaseProp[] levelBseProps = [];
    public SpecialProp specialProp;
    public int aiAttack;
    public int aiSpeed;
    public int aiMaxHp;
    public int vaMul;
    public int vaDamageMul = 200;
    public int maxSp;
    public int fatNeedMoveDistance;
    public int hpRecoverMulByMove;
    public int hpRecoverStopTime;
    public int heRecoverValueByStopTime;
    public SkillWithButton[] skillList = [];

    /// <summary>Read by nobody: the asset's name counts.</summary>
    public string roleKey = "";

    // For the lobby. Texts are keys.

    /// <summary>Head of skin 1, whatever the skin says itself.</summary>
    public Sprite? roleIcon;
    [TextKey] public string showName = "";
    [TextKey] public string description = "";
    public RoleType heroType;
    public bool isOpen = true;
    public SkinData[] skinDatas = [];
    public LevelAttribute[] levelAttributes = [];

    /// <summary>Names of the skills that the hero's page shows.</summary>
    public string[] skills = [];
    [TextKey] public string title = "";

    /// <summary>Body of skin 1, whatever the skin says itself.</summary>
    public Sprite? bodyIcon;
    [TextKey] public string roleType = "";
    [TextKey] public string roleDifficulty = "";
    [TextKey] public string getDesc = "";

    /// <summary>Makes the hero known to all that look heroes up.</summary>
    protected override void OnLoaded()
    {
        RoleKeyIndexDatabase.Add(Name, roleIndex);
        RoleOpenDatabase.Add(roleIndex, isOpen);
        RoleTypeDatabase.Add(heroType, roleIndex);
        RoleNameDatabase.AddRoleName(roleIndex, showName);
        foreach (var skin in skinDatas)
        {
            RoleSkinDatabase.Add(roleIndex, skin.index);
            RoleIconDatabase.AddHeadIcon(roleIndex, skin.index, skin.headIcon);
            RoleIconDatabase.AddBodyIcon(roleIndex, skin.index, skin.bodyIcon);
            RoleIconDatabase.AddBodyEffectMaterial(roleIndex, skin.index, skin.bodyIconMaterial);
            RoleNameDatabase.AddRoleSkinName(roleIndex, skin.index, skin.showName);
            SkinQualityDatabase.Set(roleIndex, skin.index, skin.quality);
        }
        RoleIconDatabase.AddHeadIcon(roleIndex, 1, roleIcon);
        RoleIconDatabase.AddBodyIcon(roleIndex, 1, bodyIcon);
    }

    public SkinData? GetSkin(int skinIndex) => Array.Find(skinDatas, skin => skin.index == skinIndex);

    public int skinCount => skinDatas.Length;
    public int[] skinIndexs => Array.ConvertAll(skinDatas, skin => skin.index);

    public int maxLevel => levelBseProps.Length - 1;

    // 0 for a level that the hero does not have.
    public int GetLevelMaxHp(int level) => GetLevel(level)?.baseMaxHp ?? 0;
    public int GetLevelAttack(int level) => GetLevel(level)?.baseAttack ?? 0;
    public int GetLevelSpeed(int level) => GetLevel(level)?.baseSpeed ?? 0;

    // What the target level has more than the source level.
    public int GetLevelAddMaxHp(int target, int source) => GetLevelMaxHp(target) - GetLevelMaxHp(source);
    public int GetLevelAddAttack(int target, int source) => GetLevelAttack(target) - GetLevelAttack(source);
    public int GetLevelAddSpeed(int target, int source) => GetLevelSpeed(target) - GetLevelSpeed(source);

    BaseProp? GetLevel(int level) => levelBseProps.ElementAtOrDefault(level);

    public sealed class BaseProp
    {
        public int baseMaxHp;
        public int baseAttack;
        public int baseSpeed;

        /// <summary>Name of a skill that comes with the level; empty for none.</summary>
        public string skillId = "";
    }

    public record struct SpecialProp(SimRoleConfig.SpecialProp.Gender gender, int spRecoverSpeed, int outDamageToSpMul, int getDamageToSpMul);

    /// <summary>A skill by its name and the button that it sits on.</summary>
    public sealed class SkillWithButton
    {
        public string skillKey = "";
        public RoleSkillConfig.UIBulletID skillBulletID;
    }

    /// <summary>Carried for content; read by nobody.</summary>
    public sealed class LevelAttribute
    {
        public int level;
        public string attribute = "";
    }

    /// <summary>One look of the hero. Texts are keys.</summary>
    public sealed class SkinData
    {
        /// <summary>From 1; that is the hero's own look.</summary>
        public int index;
        public SkinQuality quality;
        [TextKey] public string showName = "";
        public Sprite? headIcon;
        public Sprite? bodyIcon;
        public Material? bodyIconMaterial;
        [TextKey] public string profession = "";
        [TextKey] public string belong = "";
        [TextKey] public string talk = "";
        [TextKey] public string description = "";
        [TextKey] public string featureDesc = "";

        public string GetTitle() => string.Join('\n', new[] { showName, profession, belong, talk }.Select(key => TextManager.GetText(key)));
        public string GetDesc() => TextManager.GetText(description);
    }
}
