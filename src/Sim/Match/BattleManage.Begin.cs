/*
 * Prepares a battle when the engine starts, then turns the bytes of each frame into changes of the
 * game. OnStart keeps the settings, picks the mode's logic, copies the start points and lays out
 * one empty list per group. OnFrame later hands its data to ReadRecords: a begin record seeds the
 * random numbers and makes the scene and the players, an operations record lets them act. OnStart
 * has to run first, for without its group lists nobody can join. Each reader must consume exactly
 * its own bytes, because the next value is read from wherever it stops.
 */
namespace Skarn.Sim;

/// <summary>The set-up, and the records of a frame: the one that begins the battle, and those with the players' operations.</summary>
public sealed partial class BattleManage
{
    /// <summary>What a hero without a level of its own has.</summary>
    static readonly SimRoleConfig.LevelInfo DefaultValues = new() { baseMaxHp = 500, baseAttack = 100, baseSpeed = 100 };

    /// <summary>
    /// Start points still free, in shuffled order. Each player made takes one entry out, so an
    /// entry serves once.
    /// </summary>
    List<BattleInfo.BornInfo> canUseBornPos = [];

    /// <summary>The frame's records.</summary>
    readonly LoadArchive mRecords = new();

    public BattleInfo battleInfo { get; private set; } = new();

    /// <summary>The object with the state of the whole battle.</summary>
    public ObjectID SimScene { get; private set; }

    /// <summary>Places for players in each group.</summary>
    int GroupCapacity => battleInfo.groupCount > 0 ? battleInfo.playerCount / battleInfo.groupCount : 0;

    void OnStart(object? sender, StartEventArgs e)
    {
        SimObjProtoManager.Init();
        mPlayerList.Clear();
        mGroupPlayerList.Clear();
        AiStateMachine.Instance.Init();

        if (e.startInfo is not BattleInfo info)
        {
            Engine.logger.Error("Battle Info is null！！！！！！");
            return;
        }
        battleInfo = info;
        // Only logged; the set-up goes on. GroupCapacity rounds down, so 10 places for 4 groups
        // give 2 in each.
        if (!info.Check()) Engine.logger.Error($"{info.playerCount} places cannot be shared by {info.groupCount} groups");
        // TryParse takes numbers as well as names: "2" means VantriCamp. A number without a mode,
        // such as "9", parses too, but CreateBattleLogic has no logic for it and the start is
        // refused here.
        if (!Enum.TryParse<BattleType>(info.battleType, ignoreCase: true, out var battleType) || CreateBattleLogic(battleType) is not { } logic)
        {
            Engine.logger.Error("mBattleInfo.battleType failed, " + info.battleType);
            return;
        }
        mBattleType = battleType;
        mBattleLogic = logic;
        logic.Init();

        // A copy, since shuffling and taking points out must not change the list in the settings.
        canUseBornPos = [.. info.bornPosition];
        Util.Shuffle(canUseBornPos);
        for (var group = 0; group < info.groupCount; group++) mGroupPlayerList.Add([]);
        Engine.SendView(SimCustomID.battleStart, Config.waitStartTime);
    }

    static IBattleLogic? CreateBattleLogic(BattleType battleType) => battleType switch
    {
        // Training and guide play by the standard rules.
        BattleType.Vantri or BattleType.VantriTrain or BattleType.VantriGuide => new VantriLogic(),
        BattleType.VantriDouble => new VantriDoubleLogic(),
        BattleType.VantriCamp => new VantriCampLogic(),
        BattleType.VantriEscape => new VantriEscapeLogic(),
        _ => null,
    };

    /// <summary>What a broken record costs is the rest of the frame's input, never the end of the battle.</summary>
    void ReadRecords(LoadArchive ar)
    {
        // The try stands around the loop, not in it: after a failure the position may be amid a
        // record, and the next byte would be mistaken for a record's type.
        try
        {
            while (ar.GetRemain() > 0)
            {
                switch (ar.ReadInt8())
                {
                    case FrameWriter.BattleBeginRecord: ProcessBattleBegin(ar); break;
                    case FrameWriter.OperationsRecord: ProcessClientData(ar); break;
                    case FrameWriter.BattleResultRecord: return;    // Its text, read as records, would begin another battle.
                }
            }
        }
        catch (Exception e)
        {
            Engine.logger.Exception(e);
        }
    }

    /// <summary>Makes the scene and the players. The order of steps is that in which random numbers are drawn.</summary>
    void ProcessBattleBegin(LoadArchive ar)
    {
        var logger = Engine.logger;
        logger.Debug("BattleManage, ========== ProcessBattleBegin begin==========");
        var seed = ar.ReadInt32();
        logger.Debug("BattleManage, set rand seed, " + seed);
        // Comes before anything is created, so that what the following steps draw depends on the
        // record's seed.
        Engine.SetSeed(seed);

        logger.Debug("BattleManage, create scene, " + battleInfo.battleType);
        CreateScene();

        battleInfo.totalFrame = ar.ReadInt32();
        // Counts the entries in the record, also those that ReadPlayer then refuses.
        var playerEntries = ar.ReadInt8();
        logger.Debug("BattleManage, begin create player, count:" + playerEntries);
        for (var i = 0; i < playerEntries; i++) ReadPlayer(ar);

        logger.Debug("BattleManage, begin create ai, count:" + (battleInfo.playerCount - playerEntries));
        if (ar.ReadInt8() != 0)
        {
            // Fills group after group, and the record lists the fill players in that order. With 6
            // places in 2 groups each holds 3: if group 0 has two players and group 1 none, one
            // entry for group 0 is read, then three for group 1. The inner loop ends even when a
            // hero is unknown, because AddPlayer fills the place all the same.
            for (var group = 0; group < mGroupPlayerList.Count; group++)
            {
                while (mGroupPlayerList[group].Count < GroupCapacity) ReadFillPlayer(ar, group);
            }
        }

        Engine.CommandToObject(SimCommand.allPlayerCreated.Create(SimScene));
        Engine.StartBattle();
        logger.Debug("BattleManage, end create player");
        logger.Debug("BattleManage, ========== ProcessBattleBegin end==========");

        // Has to follow the reading of all players: the attribute that is asked for here comes
        // from their talents.
        foreach (var player in mPlayerList) GiveBattleRandomBuffer(player);
    }

    /// <summary>
    /// Uses the mode that OnStart found. A mode without big boss data leaves bigBossData null, and
    /// CheckBigBoss then does nothing.
    /// </summary>
    void CreateScene()
    {
        SimScene = Engine.CreateSimObject(LogicType.scene, scene => Engine.SetAttr(scene, Attr.battleType, (int)mBattleType));
        bigBossData = Config.getBigBossData(mBattleType);
        beganBigBoss = false;
    }

    void ReadPlayer(LoadArchive ar)
    {
        var group = ar.ReadInt8();
        // Initialisers run from top to bottom, so their order is the order of the values in the
        // record; moving a line would misread it. A skin below 1 becomes 1.
        var entry = new PlayerEntry
        {
            index = mPlayerList.Count,
            group = group,
            uid = ar.ReadString(),
            name = ar.ReadString(),
            level = ar.ReadInt32(),
            hero = ar.ReadInt32(),
            skin = Math.Max(ar.ReadInt32(), 1),
        };
        var heroLevel = ar.ReadInt8();

        var player = ObjectID.Null;
        // Only who finds an existing group with a free place gets a start point; a refused entry
        // uses none up.
        if (group < mGroupPlayerList.Count && mGroupPlayerList[group].Count < GroupCapacity)
        {
            entry.born = GetPlayerBornPosition(group);
            entry.values = GetLevelValues(entry.hero, heroLevel);
            player = AddPlayer(entry);
        }
        var joins = !player.IsNull;

        // Who does not join is read to the end too, so that the next one is read from its start.
        var talents = ar.ReadInt8();
        for (var i = 0; i < talents; i++)
        {
            // A tuple is evaluated from left to right: first the id, then the level.
            var (talentId, talentLevel) = (ar.ReadInt8(), ar.ReadInt8());
            if (joins) InitTalent(player, talentId, talentLevel);
        }
        var jewels = ar.ReadInt8();
        for (var i = 0; i < jewels; i++)
        {
            var jewelId = ar.ReadString();
            if (joins) InitJewel(player, jewelId);
        }

        if (!joins) return;
        if (entry.values.skillId != "") SkillManager.Instance.AddSkillWithSkillName(entry.values.skillId, player, -1);
        // Comes last, so that whoever reacts to the born command finds talents, jewels and skill
        // in place.
        EnterBattle(player);
    }

    /// <summary>
    /// The level is an index from 0: a hero with 3 levels has 0 to 2, and level 3 gets
    /// DefaultValues. An unknown hero counts as one without levels and ends there too.
    /// </summary>
    static SimRoleConfig.LevelInfo GetLevelValues(int hero, int heroLevel)
    {
        var levels = Config.GetRoleConfig(Config.GetRoleConfigKey(hero))?.levelInfos ?? [];
        if (heroLevel < levels.Length) return levels[heroLevel];
        Engine.logger.Error($"hero {hero} has no level {heroLevel}");
        return DefaultValues;
    }

    /// <summary>
    /// Reads name, hero and skin, in this order. The uid is built from group and index: the fifth
    /// player of the battle, put into group 1, is "ai_1_4". No free place is checked here, as the
    /// calling loop has done so.
    /// </summary>
    void ReadFillPlayer(LoadArchive ar, int group)
    {
        var index = mPlayerList.Count;
        var name = ar.ReadString();
        var hero = ar.ReadInt32();
        var player = AddPlayer(new()
        {
            index = index,
            group = group,
            uid = $"ai_{group}_{index}",
            name = name,
            level = 1,
            hero = hero,
            skin = ar.ReadInt32(),
            born = GetPlayerBornPosition(group),
            values = GetAiValues(hero),
            ai = true,
        });
        if (!player.IsNull) EnterBattle(player);
    }

    /// <summary>What a hero has that the computer plays.</summary>
    public static SimRoleConfig.LevelInfo GetAiValues(int hero) => Config.GetRoleConfig(Config.GetRoleConfigKey(hero)) is { } role
        ? new() { baseMaxHp = role.aiHp, baseAttack = role.aiAttack, baseSpeed = role.aiSpeed }
        : DefaultValues;

    /// <summary>Operations name players by their place in the list. So a player who could not be made keeps an empty one.</summary>
    ObjectID AddPlayer(PlayerEntry entry)
    {
        var player = CreatePlayer(entry);
        // The entry's index was the list's length before this call, so index and place agree only
        // if nothing is added in between.
        mPlayerList.Add(player);
        mGroupPlayerList[entry.group].Add(entry.index);
        return player;
    }

    /// <summary>
    /// Everybody starts out of the fight. The attribute is set before the command goes out, so that
    /// its receivers already see the new state.
    /// </summary>
    static void EnterBattle(ObjectID player)
    {
        Engine.CommandToObject(SimCommand.born.Create(player));
        Engine.SetAttr(player, Attr.outFight, 1);
        Engine.CommandToObject(SimCommand.outFight.Create(player));
    }

    /// <summary>Takes a free start point; in the camp mode one of the group's own.</summary>
    BattleInfo.BornInfo GetPlayerBornPosition(int group)
    {
        // The first fit in the shuffled list; outside the camp mode that is simply the first
        // entry.
        var index = canUseBornPos.FindIndex(born => mBattleType != BattleType.VantriCamp || born.group == group);
        // Without a free point the player is still made, at the default one.
        if (index < 0)
        {
            Engine.logger.Error("出生点配置错误！！！！！！！");
            return default;
        }
        var found = canUseBornPos[index];
        canUseBornPos.RemoveAt(index);
        return found;
    }

    /// <summary>
    /// Operations count only after the start wait: with a wait of 3000, those at tick 3000 are read
    /// and dropped, those at 3001 run.
    /// </summary>
    void ProcessClientData(LoadArchive ar)
    {
        // Read in any case: further records may follow.
        var run = !GameEnded && Engine.tick > Config.waitStartTime;
        var count = ar.ReadInt16();
        for (var i = 0; i < count; i++)
        {
            var playerIndex = ar.ReadInt8();
            var operation = mOperationManage.ReadOperation(ar);
            if (run) Execute(playerIndex, operation);
        }
    }

    void Execute(int playerIndex, ISimOperation operation)
    {
        if (playerIndex >= mPlayerList.Count)
        {
            Engine.logger.Error("operation of an unknown player, " + playerIndex);
            return;
        }
        // Unlike in ReadRecords, a failure costs this one operation only: its bytes are already
        // read, so the next one starts at the right place.
        try
        {
            mOperationManage.ExecuteOperation(mPlayerList[playerIndex], operation);
        }
        catch (Exception e)
        {
            Engine.logger.Exception(e);
        }
    }
}
