/*
 * Checks how configured names become objects and what is set on them: choice from a group, broken
 * content, values taken from a maker or source, delay, a second place, and effects over an item's
 * life. Content is changed in the callback given to TestBattle, before the objects are spawned
 * from it. The tests then spawn directly or through ItemManager and read attributes, positions and
 * error lines, mostly after time has passed.
 */
using static Skarn.Sim.Tests.SampleContent;

namespace Skarn.Sim.Tests;

public sealed class SpawnTests
{
    /// <summary>
    /// The ratios 100 and 0 take the chance out of the draw. With 0 no member is drawn, and the
    /// object carries the group's own name.
    /// </summary>
    [Theory]
    [InlineData(100, Tonic)]
    [InlineData(0, "Group")]        // what no member takes is left to the item itself
    public void Group_stands_for_one_of_its_members(int ratio, string spawned)
    {
        using var battle = new TestBattle(content: config => config.AddSpawnData("Group", new ItemManager.reGenerateItem
        {
            logicType = LogicType.reGenerateItem,
            m_randomGroups = [new(Tonic, ratio)],
        }));
        Assert.Equal(spawned, Engine.GetText(battle.Spawn("Group", 0, 0), Attr.configName));
    }

    [Fact]
    public void Wrong_content_costs_a_line_and_its_own_object()
    {
        using var battle = new TestBattle(content: config =>
        {
            // The group itself is well formed, but its only member names content that does not
            // exist, so the failure appears only once the member is drawn.
            config.AddSpawnData("Group", new ItemManager.reGenerateItem { logicType = LogicType.reGenerateItem, m_randomGroups = [new("Nothing", 100)] });
            config.AddSpawnData("Mindless", new ItemManager.liveItem { logicType = LogicType.liveItem, npcType = "BBJ" });
            config.AddSpawnData("Empty book", new ItemManager.skillItem { logicType = LogicType.skillItem });
        });
        foreach (var name in new[] { "Nothing", "Group", "Mindless" }) Assert.Equal(ObjectID.Null, battle.Spawn(name, 0, 0));
        // A book without a skill is still spawned and has -1 as its skill, unlike the three above,
        // which give no object.
        Assert.Equal(-1, Engine.GetInt(battle.Spawn("Empty book", 0, 0), Attr.SkillConfigId));
        Assert.Equal(7, battle.TakeErrors().Length);

        // Later steps must stay silent: a half-made object left behind could log again with each
        // of them.
        battle.Run(1000);
        Assert.Empty(battle.TakeErrors());
    }

    /// <summary>
    /// The share is a percentage of the maker's maxHp added to the NPC's own: 100 + 1000 * 15 / 100
    /// = 250. In the second row -500 + 10 = -490, which is raised to 1 so that the NPC lives.
    /// </summary>
    [Theory]
    [InlineData(100, 1000, 15, 250)]
    [InlineData(-500, 100, 10, 1)]
    public void Summoned_npc_takes_after_its_maker(int ownHp, int makerHp, int share, int hp)
    {
        using var battle = new TestBattle();
        var (wolf, maker) = (battle.Spawn(Wolf, 0, 0), battle.Player(2));
        Engine.SetAttrs(wolf, (Attr.maxHp, ownHp), (Attr.maxHpOwnerFix, share));
        Engine.SetAttrs(maker, (Attr.maxHp, makerHp), (Attr.attack, 77));

        // Called directly with the attributes already in place, since hp, maxHp, attack and camp
        // are worked out from them here. Camp 1 comes from player 2.
        Module<ItemManager>().OnItemCreate(wolf, maker);

        Assert.Equal((hp, hp, 77, 1), (Engine.GetInt(wolf, Attr.hp), Engine.GetInt(wolf, Attr.maxHp), Engine.GetInt(wolf, Attr.attack), Engine.GetInt(wolf, Attr.camp)));
    }

    [Fact]
    public void Delayed_item_belongs_to_its_source_if_that_is_still_there()
    {
        using var battle = new TestBattle();
        var (gone, source) = (battle.Spawn(Wolf, 0, 500), battle.Player(2));
        Module<ItemManager>().SpawnObjectDelay(Tonic, 0, 0, 0, 0, 500, source);
        Module<ItemManager>().SpawnObjectDelay(Tonic, 0, 0, 0, 0, 500, gone);
        // The source goes after the order but before the item is due, so it has to be looked up
        // again when the 500 ms are over. The item still appears, with camp -1.
        Engine.DeststroySimObject(gone);

        battle.Run(450);
        Assert.Empty(Tonics());
        // This step completes the 500 ms; both items come in the order in which they were
        // requested.
        battle.Run();
        Assert.Equal([1, -1], Tonics().Select(item => Engine.GetInt(item, Attr.camp)));

        static List<ObjectID> Tonics() => Engine.GetObjectsByLogicType(LogicType.bufferItem) ?? [];
    }

    [Fact]
    public void Item_with_a_second_place_moves_there_once()
    {
        using var battle = new TestBattle(content: config =>
        {
            var rock = config.GetSpawnItem(Rock)!;
            (rock.bornMovePosTime, rock.bornMovePosX, rock.bornMovePosZ) = (1000, 600, 0);
        });
        // The camp is set after spawning, so the content cannot supply it again; finding it at the
        // second place shows that it was carried along.
        Engine.SetAttr(battle.Spawn(Rock, 0, 0), Attr.camp, 1);
        Assert.Equal((false, true), (IsFree(0), IsFree(600)));

        // Three times the delay of 1000 ms, which leaves room for a second move if there were one.
        // The rock is then searched by type, so the test does not rely on it keeping its ID.
        battle.Run(3000);
        var moved = Assert.Single(Engine.GetObjectsByLogicType(LogicType.obstacleItem)!);
        Assert.Equal(("600,0", 1), (battle.PlaceOf(moved), Engine.GetInt(moved, Attr.camp)));
        Assert.Equal((true, false), (IsFree(0), IsFree(600)));

        // Traces a line along z at the given x; the answer is true if no obstacle crosses it. This
        // shows that the blocked area moves with the rock.
        static bool IsFree(int x) => Engine.TraceDynamicObstacle(x, -500, x, 500, false, out _);
    }

    [Fact]
    public void Item_acts_as_long_as_it_is_there()
    {
        using var battle = new TestBattle(content: config =>
        {
            // Each effect writes the name of its own trigger to the log, which turns the error
            // lines into a record of the events in order.
            EffectDefineBuff On(TriggerEvent trigger) => new() { effectType = EffectDefine.EffectType.debugInfo, debugInfo_info = trigger.ToString(), onEventCondition = new() { tryTriggerEvent = trigger } };
            ((ItemManager.heartBeatItem)config.GetSpawnItem(Totem)!).effectDefineBuff = [On(TriggerEvent.BuffStart), On(TriggerEvent.BuffUpdate), On(TriggerEvent.BuffEnd)];
        });
        var (first, second) = (battle.Spawn(Totem, 0, 0), battle.Spawn(Totem, 500, 0));
        battle.Run(1000);
        // Two totems start, then each updates twice in 1000 ms, so the beat is 500 ms.
        Assert.Equal(["BuffStart", "BuffStart", "BuffUpdate", "BuffUpdate", "BuffUpdate", "BuffUpdate"], Effects());

        // Destroying a totem ends its effects too: its BuffEnd comes first, and the next 500 ms
        // bring an update from the other one alone.
        Engine.DeststroySimObject(first);
        battle.Run(500);
        Assert.Equal(["BuffEnd", "BuffUpdate"], Effects());

        battle.Run(3500);
        Assert.False(Engine.ExistsSimObject(second));
        Assert.Equal("BuffEnd", Effects()[^1]);

        // Adding 2 skips the "/d" in front of the name, so a line ending in "/dBuffEnd" gives
        // "BuffEnd". TakeErrors empties the log, so each call shows only what is new.
        string[] Effects() => [.. battle.TakeErrors().Select(line => line[(line.IndexOf("/dBuff", StringComparison.Ordinal) + 2)..])];
    }
}
