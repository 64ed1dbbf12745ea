/*
 * Checks how an OnEventCondition turns engine events into calls of its two callbacks. Listen
 * registers a condition under one shared key and writes each call to a list, with "not" in front
 * when the event came but the condition failed. The tests raise events by commands or attribute
 * changes on the scene and compare the list, including its order.
 */
namespace Skarn.Sim.Tests;

public sealed class TriggerEventTests
{
    static readonly DicKey<ObjectID, string, VarData> Key = new(default, "buff", "Calm");

    // The owner is the scene in all of these: no other rule minds what happens to it.
    readonly List<string> _heard = [];

    /// <summary>
    /// The two callbacks get the same values; only the prefix tells which of them was called.
    /// </summary>
    void Listen(ObjectID owner, ObjectID source, OnEventCondition condition) =>
        condition.Init(Key, owner, source, owner, data => _heard.Add($"{condition.tryTriggerEvent} {data}"), data => _heard.Add($"not {condition.tryTriggerEvent} {data}"));

    [Fact]
    public void Events_bring_their_values()
    {
        using var battle = new TestBattle();
        var (me, sender, enemy) = (battle.Scene, battle.Player(1), battle.Player(2));
        Engine.SetAttr(me, Attr.attack, 100);
        // One listener for each kind of event, so a command that sets off a kind it should not
        // would add a line and fail the comparison.
        foreach (var triggerEvent in Enum.GetValues<TriggerEvent>())
            Listen(me, sender, new() { tryTriggerEvent = triggerEvent, OwnerAttrChangeGetAttrCheck_Attr = AttrUtility.AttrEnum.attack });

        Engine.SetAttr(me, Attr.attack, 70);
        // Sets the value it already has. No change is reported, which is why the list holds only
        // the step from 100 to 70.
        Engine.SetAttr(me, Attr.attack, 70);
        Engine.CommandToObject(SimCommand.beDamage.Create(me, enemy, 30));
        Engine.CommandToObject(SimCommand.beKilled.Create(me, enemy));
        Engine.CommandToObject(SimCommand.shieldDestroy.Create(me));
        Engine.CommandToObject(SimCommand.useSkill.Create(me, 4, 3));
        Engine.CommandToObject(SimCommand.killTarget.Create(me, enemy));
        // The scene is no player, so killing it runs the failure callback instead of staying
        // silent.
        Engine.CommandToObject(SimCommand.killTarget.Create(me, me));

        Assert.Equal(
        [
            $"OwnerAttrChange {sender},{me},100,70",
            $"OwnerGetDamage {sender},{me},{enemy},30",
            $"OwnerDeath {sender},{me},{enemy}",
            $"OwnerShieldDestroy {sender},{me}",
            "OwnerUseSkill 4,3",
            $"OwnerKillPlayer {enemy}",
            $"not OwnerKillPlayer {me}",
        ], _heard);
    }

    /// <summary>Two buffers of one kind have the same record; each must hear the event, and the end of one silences both.</summary>
    [Fact]
    public void All_who_listen_under_one_key_stop_together()
    {
        using var battle = new TestBattle();
        var relived = new OnEventCondition { tryTriggerEvent = TriggerEvent.OwnerRelive };
        for (var i = 0; i < 2; i++) Listen(battle.Scene, battle.Player(1), relived);

        Engine.CommandToObject(SimCommand.relive.Create(battle.Scene));
        Assert.Equal(2, _heard.Count);

        OnEventCondition.Shut(Key);
        // Shutting a key that has no listeners left must do no harm.
        OnEventCondition.Shut(Key);
        Engine.CommandToObject(SimCommand.relive.Create(battle.Scene));
        Assert.Equal(2, _heard.Count);

        // A key that was shut can be used again, and brings back only the new listener: one more
        // call, not three.
        Listen(battle.Scene, battle.Player(1), relived);
        Engine.CommandToObject(SimCommand.relive.Create(battle.Scene));
        Assert.Equal(3, _heard.Count);
    }

    [Fact]
    public void Failed_conditions_are_told_apart()
    {
        using var battle = new TestBattle();
        var (me, sender, enemy) = (battle.Scene, battle.Player(1), battle.Player(2));
        // The condition compares the killer with the source given to Init. The enemy fails it, the
        // sender meets it, and both calls carry the same kind of values.
        Listen(me, sender, new()
        {
            tryTriggerEvent = TriggerEvent.OwnerDeath,
            conditions = [new() { conditionType = ConditionDefine.ConditionType.killerIsBufferOwner }],
        });

        Engine.CommandToObject(SimCommand.beKilled.Create(me, enemy));
        Engine.CommandToObject(SimCommand.beKilled.Create(me, sender));

        Assert.Equal([$"not OwnerDeath {sender},{me},{enemy}", $"OwnerDeath {sender},{me},{sender}"], _heard);
    }
}
