/*
 * Checks how the configuration store keeps records, finds them by key, level or time, and draws
 * from weighted lists. The store is used directly, but its draws and error messages go through the
 * static Engine, so _test must be alive while it works. Tests of draws set the seed first, because
 * each draw shifts the ones after it, and tests of failed lookups read the messages back with
 * TakeErrors.
 */
namespace Skarn.Sim.Tests;

/// <summary>The store by itself, with an engine for its random numbers and its log.</summary>
public sealed class ConfigTests : IDisposable
{
    readonly TestEngine _test = new();
    readonly ConfigManage _config = new();

    public void Dispose() => _test.Dispose();

    /// <summary>The next draw from 1 to 100 is known from a second battle with the same seed.</summary>
    static int SeedThatDraws(int roll)
    {
        // Tries seeds until the first draw is the wanted roll, so roll must lie from 1 to 100 or
        // the loop does not find one.
        for (var seed = 0; ; seed++)
        {
            Engine.SetSeed(seed);
            if (Engine.Range(1, 101) != roll) continue;
            // The trial used up the draw, so the seed is set again to make the roll come next.
            Engine.SetSeed(seed);
            return seed;
        }
    }

    [Theory]
    [InlineData(30, "first")]
    [InlineData(31, "second")]
    [InlineData(60, "second")]
    [InlineData(61, "")]
    public void Sugars_are_drawn_by_weight(int roll, string expected)
    {
        _config.AddRefreshSugarItemList(new() { configName = "first", ratio = 30 });
        _config.AddRefreshSugarItemList(new() { configName = "second", ratio = 30 });

        SeedThatDraws(roll);

        // Must not use up the prepared roll, or the next line would get another number.
        Assert.Equal("first", _config.RandomSugarPropItem(force: true));     // without a draw
        // The weights add up along the list: 1 to 30 gives the first, 31 to 60 the second, and
        // above 60 nothing is drawn.
        Assert.Equal(expected, _config.RandomSugarPropItem(force: false));
    }

    [Fact]
    public void Empty_lists_draw_as_they_always_did()
    {
        var after = DrawAfter(() => { });

        Assert.Equal(after, DrawAfter(() => Assert.Equal("", _config.RandomSugarPropItem(force: false))));
        // The empty drop list still takes a draw and logs an error, while the empty sugar list
        // does neither. A change in either would shift all later random numbers.
        Assert.NotEqual(after, DrawAfter(() => Assert.Equal("", _config.GetDropItemNameByRandom())));
        Assert.Equal(["error 场景初始化随机属性球概率配置错误！！！！"], _test.TakeErrors());

        static int DrawAfter(Action action)
        {
            Engine.SetSeed(5);
            action();
            return Engine.Range(0, 1000000);
        }
    }

    [Fact]
    public void Four_kinds_of_records_share_their_keys()
    {
        Assert.True(_config.AddRoleConfig("fox", new()));
        Assert.False(_config.AddBufferConfig("fox", new()));
        // The key exists but holds a role, which gives null without a message; only the unknown
        // wolf is logged.
        Assert.Null(_config.GetBufferConfig("fox"));
        Assert.NotNull(_config.GetRoleConfig("fox"));
        Assert.Null(_config.GetRoleConfig("wolf"));
        Assert.Equal(["error 没有找到key：wolf 的RoleConfig"], _test.TakeErrors());
    }

    [Fact]
    public void Later_skill_takes_over_the_name_and_leaves_the_ids()
    {
        foreach (var name in new[] { "a", "b", "a", "" }) _config.AddSkill(name, new());

        Assert.Equal(3, _config.skillConfigs.Count);
        // Ids are places in the list: the second "a" is at 2 and takes the name, the first stays
        // at 0, and the empty name is not added.
        Assert.Equal([2, 1, -1], new[] { "a", "b", "c" }.Select(_config.GetSkillIdByName));
    }

    [Fact]
    public void Levels_and_stages_are_found()
    {
        _config.AddPlayerUpgradeConfig([
            new() { Level = 1, NeedExp = 100, getGains = [new() { heroId = 7, GetAttack = 5 }] },
            new() { Level = 2, NeedExp = 200, PursueStartTime = 100, PursueEndTime = 200 },
            new() { Level = 4 },
            new() { Level = 2, NeedExp = 999 },
        ]);
        _config.AddPlayerLevelBalance([new() { endTime = 100, Exp = 1 }, new() { startTime = 100, endTime = 200, Exp = 2 }]);

        Assert.Equal(4, _config.GetMaxUpgradeLevel());
        // Of two records for level 2 the first is used, so 200 and not 999.
        Assert.Equal(200, _config.GetCurUpgradeConfig(2, SimRoleConfig.UpgradeConfigType.NeedExp));
        Assert.Equal(5, _config.GetCurUpgradeConfig(1, SimRoleConfig.UpgradeConfigType.GetAttack, 7));
        // A hero without gains at a known level gets 0, but a missing hero id or level gives -1.
        Assert.Equal(0, _config.GetCurUpgradeConfig(1, SimRoleConfig.UpgradeConfigType.GetAttack, 8));
        Assert.Equal(-1, _config.GetCurUpgradeConfig(1, SimRoleConfig.UpgradeConfigType.GetAttack));
        Assert.Equal(-1, _config.GetCurUpgradeConfig(3, SimRoleConfig.UpgradeConfigType.NeedExp));
        Assert.Equal(2, _config.GetUpgradeConfig(100)?.Level);
        // A stage includes its start and excludes its end: 100 belongs to the second, and 200 to
        // none.
        Assert.Equal(2, _config.GetExpStage(100)?.Exp);
        Assert.Null(_config.GetExpStage(200));
    }

    [Fact]
    public void Drop_ratio_goes_on_past_the_last_level()
    {
        Assert.Equal(0, _config.GetDropRatioByKillRatioLevel(0));
        foreach (var ratio in new[] { 10, 20, 30 }) _config.AddKillRatioLevel(ratio);
        // Levels count from 0, so 1 gives 20; below 0 the ratio is 0, and past the end the last
        // one holds.
        Assert.Equal([0, 20, 30], new[] { -1, 1, 7 }.Select(_config.GetDropRatioByKillRatioLevel));
    }

    [Fact]
    public void Rules_of_a_mode_are_found_by_its_name()
    {
        _config.AddBigBossDataDic(new() { battleType = "VantriCamp_fightConfig", score = 5 });
        // The key is the mode's name followed by "_fightConfig", matched whole, so Vantri does not
        // find the record of VantriCamp.
        Assert.Equal(5, _config.getBigBossData(BattleType.VantriCamp)?.score);
        Assert.Null(_config.getBigBossData(BattleType.Vantri));
    }
}
