/*
 * Walks through the static battle tables and collects names that lead nowhere, as lines for a
 * person to read. FindUnknown goes through heroes, effects and items in turn; each step stores in
 * _owner whose names are being checked, and Buffer, Skill, Item and Effect end in Check, which
 * puts that owner before each complaint. FindUntranslated instead loads the texts of one language
 * and returns the keys missing there. The tables must have been loaded before either is called.
 */
using Skarn.BattleRunner;
using Skarn.Client;
using Skarn.Platform;
using Skarn.Sim;
using Steps = System.Collections.Generic.IEnumerator<Skarn.Platform.IWait?>;

namespace Skarn.Scenarios;

/// <summary>Looks for names in the loaded battle tables that no table knows. The content builder checks references to assets; these are plain texts.</summary>
sealed class ContentNames
{
    readonly List<string> _unknown = [];
    /// <summary>
    /// Has to be set before the names of an entry are checked, or the complaint blames the entry
    /// before it.
    /// </summary>
    string _owner = "";

    public static List<string> FindUnknown()
    {
        var names = new ContentNames();
        names.CheckHeroes();
        names.CheckEffects();
        names.CheckItems();
        return names._unknown;
    }

    /// <summary>Keys of names and descriptions for which a language has no text.</summary>
    public static List<string> FindUntranslated(string language)
    {
        var load = AssetBundleManager.LoadAssetAsync("config/ui/text/" + language, "texts", typeof(TextDict));
        // The load only finishes while steps are run, so the asset can be fetched only after this.
        GameContent.Run(Waiting(load));
        var texts = load.GetAsset<TextDict>()!;
        // Comes before the keys are looked up in the dictionary.
        texts.InitContent();
        string[] keys =
        [
            .. RoleConfigDatabase.roles.SelectMany(role => new[] { role.showName, role.title, role.description, role.roleType, role.roleDifficulty, role.getDesc }),
            .. RoleConfigDatabase.roles.SelectMany(role => role.skinDatas).SelectMany(skin => new[] { skin.showName, skin.profession, skin.belong, skin.talk, skin.description }),
            .. SkillConfigDict.current.skills.SelectMany(skill => new[] { skill.showName, skill.info, skill.Cd }),
            .. BufferConfigDict.current.buffers.SelectMany(buffer => new[] { buffer!.showName, buffer.info }),
        ];
        // An empty key means that there is nothing to show. A key used by several entries is
        // reported once.
        return [.. keys.Where(key => key != "" && !texts.ContainsKey(key)).Distinct()];
    }

    /// <summary>
    /// Run takes a sequence of steps, so the single wait is wrapped in one.
    /// </summary>
    static Steps Waiting(IWait load)
    {
        yield return load;
    }

    void CheckHeroes()
    {
        foreach (var role in RoleConfigDatabase.roles)
        {
            _owner = role.Name;
            // A hero names skills in three places: the list with keys, the plain names and the
            // skill of each level.
            Skill([.. role.skillList.Select(skill => skill.skillKey), .. role.skills, .. role.levelBseProps.Select(level => level.skillId)]);
        }
        foreach (var talent in TalentDatabase.config.items)
        {
            _owner = talent.Name;
            // A level may have no effect, which then counts as one without skills.
            foreach (var effect in talent.levelEffects) Skill(effect?.skillItems ?? []);
        }
        // These buffers belong to a table and not to an entry, so the table's name stands for the
        // owner.
        _owner = "battlerandombuffers";
        foreach (var item in BattleRandomBufferDatabase.config?.items ?? []) Buffer(item.key);
    }

    void CheckEffects()
    {
        foreach (var skill in SkillConfigDict.current.skills)
        {
            _owner = skill.Name;
            Buffer(skill.config!.buffDuringHand, skill.config.replaceModelCanUseBufferName);
            foreach (var effect in skill.config.effects) Effect(effect);
        }
        foreach (var buffer in BufferConfigDict.current.buffers)
        {
            _owner = buffer!.Name;
            foreach (var effect in buffer.effects) Effect(effect);
        }
        foreach (var bullet in BulletConfigDict.current.bullets)
        {
            _owner = bullet.Name;
            foreach (var effect in bullet.effectDefineBullet) Effect(effect);
        }
    }

    /// <summary>
    /// Checks every kind of name in one effect on behalf of the current owner. Skills, buffers,
    /// bullets and heartbeat items all hold such effects, so a new field that names something needs
    /// to be added only here.
    /// </summary>
    void Effect(EffectDefine effect)
    {
        Buffer(effect.handleBuff_buffID, effect.checkPlayerAddBuf_Self);
        Buffer([.. effect.checkPlayerAddBuf_SelfIfMan, .. effect.checkPlayerAddBuf_SelfIfWoman]);
        Buffer([.. effect.checkPlayerAddBuf_Checker, .. effect.checkPlayerAddBuf_CheckerMan, .. effect.checkPlayerAddBuf_CheckerWoman]);
        Buffer([.. effect.damageAttachEffect_AttachBuff_DamageBefore, .. effect.damageAttachEffect_AttachBuff_DamageEnd]);
        foreach (var bullet in effect.createBulletInfo)
            Check("bullet", name => BulletConfigDict.current.GetBullet(name), [bullet.createBullet_configName, .. bullet.randomBullets.Select(random => random.createBullet_configName)]);
        Item(effect.createItemRandom_itemConfig, effect.createItemByPos_itemConfig);
        Skill(effect.handSkill_TargetSkillName);
        // The entry's Name is tested and not the entry itself, so a role without a name counts as
        // unknown.
        Check("model", name => SpecialRoleConfigDict.current.GetRole(name).Name, effect.changeModelConfigKey);
    }

    void CheckItems()
    {
        foreach (var item in SpawnItemConfigDict.current.items)
        {
            _owner = item.Name;
            // Most often its type was forgotten.
            if (item.GetSpawnItem() == null) _unknown.Add($"{_owner} does not reach the battle");
            // Only these types of item name other entries. An item of another type passes without
            // a further check, so a new type with references needs a case here.
            switch (item)
            {
                case liveItemConfig npc: Buffer(npc.initBufferList); break;
                case bufferItemConfig gift: Buffer(gift.bufferKey); break;
                case skillItemConfig book: Skill([.. book.skillKeys.Select(skill => skill.key)]); break;
                case reGenerateItemConfig source: Item([.. source.m_randomGroups.Select(group => group.key)]); break;
                case heartBeatItemConfig heart:
                    foreach (var effect in heart.effects) Effect(effect);
                    break;
            }
        }
    }

    /// <summary>
    /// These three fix the word for the message and the table to search. They take single names as
    /// well as whole lists.
    /// </summary>
    void Buffer(params string[] names) => Check("buffer", name => BufferConfigDict.current.Get(name), names);
    void Skill(params string[] names) => Check("skill", name => SkillConfigDict.current.GetSkill(name), names);
    void Item(params string[] names) => Check("item", name => SpawnItemConfigDict.current.GetItem(name), names);

    /// <summary>
    /// An empty name means that nothing is referred to and is passed over. For owner "A" and an
    /// unknown buffer "b" the line reads: A: there is no buffer 'b'.
    /// </summary>
    void Check(string kind, Func<string, object?> find, string[] names)
    {
        foreach (var name in names)
            if (name != "" && find(name) == null) _unknown.Add($"{_owner}: there is no {kind} '{name}'");
    }
}
