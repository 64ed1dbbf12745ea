/*
 * Holds the table of rules for the whole content and runs them over it. Each NameCheck takes a
 * word for the kind of name, a phrase that tells where such names come from, and a function that
 * collects the known ones; the chained In calls add the members that use such names. Other entries
 * are checks with a class of their own. Builder calls Run only after all assets were read without
 * an error, so the checks may rely on resolved references. Builder then reports each error that
 * comes back.
 */
using Skarn.Client;
using Skarn.Net;
using Skarn.Sim;
using NoticeData = Skarn.Sim.SimEventConfig.CreateData.NoticeData;

namespace Skarn.ContentBuilder;

/// <summary>
/// A new check runs only once it is entered in All, as nothing searches for checks. All is built
/// once, before any content is at hand, so the functions take the content as an argument, and a
/// check that kept something from one Run would carry it into the next. Entries can build on each
/// other: a fireSound must be a KeyedAudio key, and that key must in turn be listed in an
/// EffectTypeAudioGroup. Movements are known without the part up to the first hyphen: "hero-run"
/// gives "run", and a clip without a hyphen keeps its whole name, since -1 + 1 is 0.
/// </summary>
static class ContentChecks
{
    /// <summary>Every kind of name and every rule, one entry each.</summary>
    static readonly IContentCheck[] All =
    [
        // The simulation's tables.
        new NameCheck("skill", "listed in configs/skills/skills.json", static content => content.All<SkillConfigDict>().SelectMany(static table => table.m_groups).SelectMany(static group => group.skills).Names())
            .In<RoleConfig>(nameof(RoleConfig.skills))
            .In<RoleConfig.SkillWithButton>(nameof(RoleConfig.SkillWithButton.skillKey))
            .In<RoleConfig.BaseProp>(nameof(RoleConfig.BaseProp.skillId))
            .In<TalentItemConfig.LevelEffect>(nameof(TalentItemConfig.LevelEffect.skillItems))
            .In<EffectDefine>(nameof(EffectDefine.handSkill_TargetSkillName))
            .In<skillItemConfig.Skill>(nameof(skillItemConfig.Skill.key))
            .In<SkillUser.SkillItem>(nameof(SkillUser.SkillItem.key))
            .In<SkillTimeMachineClip>(nameof(SkillTimeMachineClip.key)),
        new NameCheck("buffer", "listed in configs/buffers/buffers.json", static content => content.All<BufferConfigDict>().SelectMany(static table => table.buffers).Names())
            .In<EffectDefine>(nameof(EffectDefine.handleBuff_buffID),
                nameof(EffectDefine.checkPlayerAddBuf_Self), nameof(EffectDefine.checkPlayerAddBuf_SelfIfMan), nameof(EffectDefine.checkPlayerAddBuf_SelfIfWoman),
                nameof(EffectDefine.checkPlayerAddBuf_Checker), nameof(EffectDefine.checkPlayerAddBuf_CheckerMan), nameof(EffectDefine.checkPlayerAddBuf_CheckerWoman),
                nameof(EffectDefine.damageAttachEffect_AttachBuff_DamageBefore), nameof(EffectDefine.damageAttachEffect_AttachBuff_DamageEnd))
            .In<RoleSkillConfig>(nameof(RoleSkillConfig.buffDuringHand), nameof(RoleSkillConfig.replaceModelCanUseBufferName))
            .In<bufferItemConfig>(nameof(bufferItemConfig.bufferKey))
            .In<liveItemConfig>(nameof(liveItemConfig.initBufferList))
            .In<BattleRandomBufferConfig.Item>(nameof(BattleRandomBufferConfig.Item.key))
            .In<MatchFightConfig>(nameof(MatchFightConfig.occupyFloorAddBuffer))
            .In<BigBossConfig>(nameof(BigBossConfig.bigBossBuffKey))
            .In<SceneLavaData>(nameof(SceneLavaData.enterBuffer), nameof(SceneLavaData.leaveBuffer))
            .In<BufferTimeMachineClip>(nameof(BufferTimeMachineClip.key)),
        new NameCheck("bullet", "listed in configs/bullets/bullets.json", static content => content.All<BulletConfigDict>().SelectMany(static table => table.m_groups).SelectMany(static group => group.bullets).Names())
            .In<EffectDefine.createBullet_Info>(nameof(EffectDefine.createBullet_Info.createBullet_configName))
            .In<EffectDefine.RandomBulletConfig>(nameof(EffectDefine.RandomBulletConfig.createBullet_configName)),
        new NameCheck("item", "listed in configs/spawnitems/spawnitems.json", static content => content.All<SpawnItemConfigDict>().SelectMany(static table => table.m_groups).SelectMany(static group => group.items).Names())
            .In<EffectDefine>(nameof(EffectDefine.createItemRandom_itemConfig), nameof(EffectDefine.createItemByPos_itemConfig))
            .In<ItemManager.reGenerateItem.RandomItemGroup>(nameof(ItemManager.reGenerateItem.RandomItemGroup.key))
            .In<MatchFightConfig>(nameof(MatchFightConfig.propItemRefreshLimitConfigName))
            .In<MatchFightConfig.RefresSugarItem>(nameof(MatchFightConfig.RefresSugarItem.configName))
            .In<MatchFightConfig.CreateNpcByPlayerDead>(nameof(MatchFightConfig.CreateNpcByPlayerDead.configName)),
        new NameCheck("model", "listed in configs/specialroles/specialroles.json", static content => content.All<SpecialRoleConfigDict>().SelectMany(static table => table.m_items).Select(static model => model.Name))
            .In<EffectDefine>(nameof(EffectDefine.changeModelConfigKey)),

        // What the view knows by the names that the simulation tells.
        new NameCheck("bullet", "the bulletVisualId of any file in configs/bullets, or a selectEnemyAttack_effectItemKey", static content =>
                content.Written<BulletConfig>(nameof(BulletConfig.bulletVisualId)).Concat(content.Written<EffectDefine>(nameof(EffectDefine.selectEnemyAttack_effectItemKey))))
            .In<KeyedBullet>(nameof(KeyedBullet.key)),
        new NameCheck("itemKey", "that of any file in configs/spawnitems", static content => content.Written<netItemConfig>(nameof(netItemConfig.itemKey)))
            .In<VisualSetConfig.Item>(nameof(VisualSetConfig.Item.key))
            .In<SugarManagerData.SugarItem>(nameof(SugarManagerData.SugarItem.key))
            .In<NpcHudDatabase.NpcHudConfig>(nameof(NpcHudDatabase.NpcHudConfig.key))
            .In<TileMapInfo>(nameof(TileMapInfo.signKey)),
        new NameCheck("effect", "a key of effectPrefabs, such as those in figures/common.json", static content => content.Written<KeyedPrefab>(nameof(KeyedPrefab.key)))
            .In<AimingVisualConfig>(nameof(AimingVisualConfig.effectKey))
            .In<CreateEffectPlayableAsset>(nameof(CreateEffectPlayableAsset.prefab))
            .In<CreateRoleEffectPlayableAsset>(nameof(CreateRoleEffectPlayableAsset.key))
            .In<CreateEffectSmb>(nameof(CreateEffectSmb.key))
            .In<CreateSimpleEffectSmb>(nameof(CreateSimpleEffectSmb.key))
            .In<StateEffectSmb>(nameof(StateEffectSmb.key))
            .In<EffectDefine>(nameof(EffectDefine.createItemRandom_delayEffectKey))
            .In<CampDropItemConfig>(nameof(CampDropItemConfig.flyEffectKey))
            .In<netItemConfig>(nameof(netItemConfig.bornEffect), nameof(netItemConfig.pickEffect), nameof(netItemConfig.destroyEffect), nameof(netItemConfig.rebornEffect))
            .In<EffectConfig>(nameof(EffectConfig.name))
            .In<SimpleEffectVisualSetting.FlyTime>(nameof(SimpleEffectVisualSetting.FlyTime.key)),
        new NameCheck("timeline", "a key of playables, such as those in figures/common.json", static content => content.Written<KeyedPlayable>(nameof(KeyedPlayable.key)))
            .In<EffectDefine>(nameof(EffectDefine.effectTimeLine), nameof(EffectDefine.mainPlayerEffectTimeLine))
            .In<liveItemConfig>(nameof(liveItemConfig.hitTimeline))
            .In<PlayablePlaySmb>(nameof(PlayablePlaySmb.playableName))
            .In<PlayableConfigDatabase>(nameof(PlayableConfigDatabase.noCullConfigs), nameof(PlayableConfigDatabase.loopConfigs), nameof(PlayableConfigDatabase.rebindConfigs))
            .In<PlayableConfigDatabase.PlayableMaxStartTimeConfig>(nameof(PlayableConfigDatabase.PlayableMaxStartTimeConfig.name)),
        new NameCheck("movement", "one of any model in models/", static content => content.All<AnimationClip>().Select(static clip => clip.Name[(clip.Name.IndexOf('-') + 1)..]))
            .In<PoseClip>(nameof(PoseClip.Name)),
        new NameCheck("part", "a node with a <Part /> on any model", static content => content.All<Template>().SelectMany(static template => template.Root.GetAllBelow<Part>(includeInactive: true)).Select(static part => part.Node.Name))
            .In<SwitchPartClip>(nameof(SwitchPartClip.partName))
            .In<SetPartActiveSmb>(nameof(SetPartActiveSmb.partName)),
        new NameCheck("parameter", "one of any animator in animators/", static content => content.All<AnimatorController>().SelectMany(static animator => animator.Parameters).Select(static parameter => parameter.Name))
            .In<AnimatorPlayableClip>(nameof(AnimatorPlayableClip.valueName)),

        // Sounds.
        new NameCheck("sound", "a key of audioConfigs in figures/common.json", static content => content.Written<KeyedAudio>(nameof(KeyedAudio.key)))
            .In<BulletVisualConfig>(nameof(BulletVisualConfig.fireSound), nameof(BulletVisualConfig.hitSound), nameof(BulletVisualConfig.missSound), nameof(BulletVisualConfig.bulletSound))
            .In<EffectPlayAudioKeySetting>(nameof(EffectPlayAudioKeySetting.playAudioKeys))
            .In<EffectAudioPlayableAsset>(nameof(EffectAudioPlayableAsset.key)),
        new NameCheck("sound", "listed in a group such as sounds/places.json", static content => content.All<EffectTypeAudioGroup>().SelectMany(static group => group.keys))
            .In<KeyedAudio>(nameof(KeyedAudio.key))
            .In<EffectAudioDatabase>(nameof(EffectAudioDatabase.audioSyncs)),
        new NameCheck("sound", "a file in uiaudios/", static content => content.NamesIn<SoundClip>("uiaudios/"))
            .In<UIAudioOnClick>(nameof(UIAudioOnClick.key))
            .In<UIAudioOnEnable>(nameof(UIAudioOnEnable.key))
            .In<UIAudioPlayableAsset>(nameof(UIAudioPlayableAsset.key)),
        new NameCheck("music", "a file in musics/", static content => content.NamesIn<SoundClip>("musics/"))
            .In<MusicBehaviour>(nameof(MusicBehaviour.clipKey))
            .In<MusicPlayableAsset>(nameof(MusicPlayableAsset.clip)),

        // Windows and what they say.
        new NameCheck("window", "a file in windows/", static content => content.NamesIn<Template>("windows/"))
            .In<WindowShowButtonControl>(nameof(WindowShowButtonControl.windowName))
            .In<TrainSceneShowWindowClip>(nameof(TrainSceneShowWindowClip.windowName)),
        new NameCheck("element", "the key of a <UIComponent /> in any window", static content => content.Written<UIComponent>(nameof(UIComponent.key)))
            .In<TrainPlayShowMaskClip>(nameof(TrainPlayShowMaskClip.key)),
        new NameCheck("element", "the key of a <TrainTargetControl /> in any window", static content => content.Written<TrainTargetControl>(nameof(TrainTargetControl.key)))
            .In<TrainPlayWaitTargetClip>(nameof(TrainPlayWaitTargetClip.key)),
        new NameCheck("tip", "a key of tips in windows/TrainMaskWindow.xml", static content => content.Written<TipItem>(nameof(TipItem.key)))
            .In<TrainPlayShowMaskClip>(nameof(TrainPlayShowMaskClip.tip)),
        new NameCheck("guide", "listed in guide/guides.json", static content => content.All<TrainDatabase>().SelectMany(static table => table.trains).Names())
            .In<TrainPlayCompleteClip>(nameof(TrainPlayCompleteClip.key))
            .In<TrainPlayControlClip>(nameof(TrainPlayControlClip.autoStartTrainOnStop))
            .In<TrainConditionTrainCompleteAsset>(nameof(TrainConditionTrainCompleteAsset.key)),
        new NameCheck("thing", "a file in items/", static content => content.All<ToolItemData>().Select(static item => item.Name))
            .In<DaySignDatabase.Item>(nameof(DaySignDatabase.Item.id))
            .In<TotalOnlineDatabase.Item>(nameof(TotalOnlineDatabase.Item.id))
            .In<DayAwardDatabase.DayAwardData>(nameof(DayAwardDatabase.DayAwardData.itemId))
            .In<DayAwardDatabase.DayBigAwardData>(nameof(DayAwardDatabase.DayBigAwardData.itemId)),
        new NameCheck("attribute", "one of players: see src/Net/Lobby/PlayerAttr.cs", static _ => typeof(PlayerAttr).GetFields().Select(static field => (string)field.GetValue(null)!))
            .In<PropAchieveData>(nameof(PropAchieveData.propertyName)),
        new NameCheck("kind of notice", "one that MatchNoticeManager.OnNotice shows", static _ => ["UI", "Start", "Countdown", "Map", "MapIcon", "Music"])
            .In<SimNoticeConfig>(nameof(SimNoticeConfig.type))
            .In<NoticeData>(nameof(NoticeData.type)),
        new WindowCheck(),
        new ButtonCheck(),
        new TextCheck(),

        // What belongs together.
        new SharedNameCheck(),
        new UniqueCheck<RoleConfig>(nameof(RoleConfig.roleIndex), static hero => hero.roleIndex),
        new UniqueCheck<AchieveData>(nameof(AchieveData.id), static achieve => achieve.id),
        new UniqueCheck<TalentItemConfig>(nameof(TalentItemConfig.id), static talent => talent.id),
        new UniqueCheck<TalentItemConfig>(nameof(TalentItemConfig.position), static talent => talent.position),
        new UniqueCheck<AddTitleItemData>(nameof(AddTitleItemData.titleId), static title => title.titleId),
        new UniqueCheck<PlayerIconItemData>(nameof(PlayerIconItemData.iconId), static icon => icon.iconId),
        new NamesakeCheck<RoleVisualConfig, RoleConfig>("configs/roles"),
        new NamesakeCheck<BufferVisualConfig, BufferConfig>("configs/buffers"),
        new HeroCheck(),
        new EffectCheck(),
        new EffectFieldCheck(),
        new RelationCheck(),
        new BufferLookCheck(),
        new TransformationCheck(),
        new ItemCheck(),
        new PointCheck(),
        new ReachCheck(),
        new TimelineCheck(),
        new ModeCheck(),
        new TalentCheck(),
        new AchieveCheck(),
        new AdventureCheck(),
        new RankCheck(),
    ];

    /// <summary>
    /// Nothing is checked until the caller walks the result, and walking it twice would run every
    /// check twice. Errors come in the order of All, each check's own in the order it yields them.
    /// Nothing is caught here: an exception in a check ends the caller's loop, and later checks do
    /// not run. Builder afterwards drops errors with the same text and sorts by place and line, so
    /// the order of All shows only between errors of one line.
    /// </summary>
    public static IEnumerable<ContentError> Run(CheckedContent content) => All.SelectMany(check => check.Check(content));

    /// <summary>
    /// OfType passes over null entries, so an empty slot in a table adds no name and does not
    /// throw. The parameter is a sequence of Asset because IEnumerable is covariant: the lists of
    /// skills, buffers, bullets, items and guides all fit without a version for each. Names that
    /// occur twice stay twice, as for a skill listed in two groups.
    /// </summary>
    static IEnumerable<string> Names(this IEnumerable<Asset?> assets) => assets.OfType<Asset>().Select(static asset => asset.Name);
}
