/*
 * Checks how attributes, records, flags and commands change, what each change sends to the mirror
 * and what a failed call logs. The constructor adds one player and empties the message list, so
 * each test counts only its own messages. No test here calls Run: the engine rests, and changes,
 * messages and handlers take effect within the call itself. TakeErrors returns the logged errors
 * and empties the log, so a later check sees only newer ones.
 */
using System.Reflection;

namespace Skarn.Sim.Tests;

/// <summary>Attributes, records and commands: how the rule modules keep state and speak of it.</summary>
public sealed class StateTests : IDisposable
{
    readonly TestEngine _battle = new();
    readonly ObjectID _player;

    public StateTests()
    {
        _player = _battle.Add("player");
        _battle.Messages.Clear();
    }

    ISimEngine Engine => _battle.Engine;

    public void Dispose() => _battle.Dispose();

    [Fact]
    public void Change_of_an_attribute_reaches_mirror_and_handlers_once()
    {
        var changes = new List<string>();
        // Reads the attribute and the message count from inside the handler, which proves the
        // order: the value is stored and the message sent before handlers run.
        void OnHp(AttrCallbackPara para) => changes.Add($"{para.oldValue}>{para.newValue} now {Engine.QueryAttr(para.objId, "hp")}, {_battle.Messages.Count} sent");
        Engine.AddAttrCallback(_player, "hp", OnHp);

        // The prototype starts with hp 100, so this succeeds but sends nothing and calls no
        // handler.
        Assert.True(Engine.SetAttr(_player, "hp", 100));    // as it is
        Assert.True(Engine.SetAttr(_player, "hp", 60));
        Assert.True(Engine.SetAttr(_player, "hp", 60L));    // another kind is another value
        Engine.RemoveAttrCallback(_player, "hp", OnHp);
        Engine.SetAttr(_player, "hp", 1);

        // Two entries for four calls. In the second, 60 went from Int32 to Int64, which looks the
        // same as text.
        Assert.Equal(["100>60 now 60, 1 sent", "60>60 now 60, 2 sent"], changes);
    }

    [Fact]
    public void Mirror_sees_private_state_of_the_main_player_alone()
    {
        var main = Engine.CreateMainPlayer(500, 0, 0, 0, SimCollideFactory.get(SimCollideType.point));
        _battle.Messages.Clear();

        // TestEngine registers gold as visible to its owner only, and _player is not the main
        // player, so nothing is sent.
        Engine.SetAttr(_player, "gold", 5);
        // The attribute cantCollide is visible to nobody, so even the main player's stays unsent.
        Engine.SetAttr(main, "cantCollide", 1);
        Assert.Empty(_battle.Messages);

        Engine.SetAttr(main, "gold", 5);
        Assert.Equal(SimMessageType.objectAttr, Assert.Single(_battle.Messages).Type);
    }

    [Fact]
    public void Missing_names_are_logged_missing_objects_are_not()
    {
        // Slot 0 is taken by _player, but with serial 1; the serial alone makes this ID a missing
        // object.
        var missing = new ObjectID(0, 99);
        Assert.True(Engine.QueryAttr(missing, "hp").IsNull);
        Assert.False(Engine.SetAttr(missing, "hp", 1));
        Assert.Equal(-1, Engine.AddRecordRowValues(missing, "skills", -1, VarList.Empty));
        Assert.Null(Engine.QueryRecordRowValues(missing, "skills", 0));
        // A missing object is reported only by the result: a null value, false or -1. A missing
        // name on a living object is logged as well.
        Assert.Empty(_battle.TakeErrors());

        Assert.True(Engine.QueryAttr(_player, "mana").IsNull);
        Assert.False(Engine.SetAttr(_player, "mana", 1));
        Assert.Equal(-1, Engine.AddRecordRowValues(_player, "spells", -1, VarList.Empty));
        Assert.False(Engine.SetRecordFlag(_player, "spells", 1));
        Assert.Equal(
            [
                "error QueryAttr failed! player, mana",
                "error SetAttr failed! player, mana",
                "error add record row values failed, not found record, spells",
                "error SetRecordFlag, not found record, spells",
            ], _battle.TakeErrors());
    }

    [Fact]
    public void Rows_are_added_changed_and_removed()
    {
        Assert.Equal(0, Engine.AddRecordRowValues(_player, "skills", -1, Skill(1, "jump")));
        // Inserting at 0 pushes "jump" down to row 1, which the next call overwrites with "roll".
        Assert.Equal(0, Engine.AddRecordRowValues(_player, "skills", 0, Skill(2, "dash")));
        Assert.True(Engine.SetRecordRowValues(_player, "skills", 1, Skill(3, "roll")));
        Assert.True(Engine.SetRecordGrid(_player, "skills", 1, 0, 4));
        // The same value again succeeds but sends nothing, so seven changes give only six messages
        // below.
        Assert.True(Engine.SetRecordGrid(_player, "skills", 1, 0, 4));
        Assert.Equal(1, Engine.FindRecordRow(_player, "skills", 1, "roll"));
        Assert.True(Engine.RemoveRecordRow(_player, "skills", 0));
        // With row 0 gone, the row of "roll" moves up from 1 to 0.
        Assert.Equal("4,roll", Engine.QueryRecordRowValues(_player, "skills", 0)!.ToString());
        Assert.True(Engine.ClearRecord(_player, "skills"));

        Assert.Equal(
            [
                SimMessageType.objectRecAddRow, SimMessageType.objectRecAddRow, SimMessageType.objectRecSetRow,
                SimMessageType.objectRecGrid, SimMessageType.objectRecDelRow, SimMessageType.objectRecClear,
            ], _battle.Messages.Select(message => message.Type));
        Assert.Empty(_battle.TakeErrors());
    }

    [Fact]
    public void What_does_not_fit_a_record_changes_and_sends_nothing()
    {
        Engine.AddRecordRowValues(_player, "skills", -1, Skill(1, "jump"));
        _battle.Messages.Clear();

        // Each call breaks one rule: a row without the two columns, a row index past the end, a
        // string in an Int32 column, and the removal of a row that does not exist.
        Assert.Equal(-1, Engine.AddRecordRowValues(_player, "skills", -1, VarList.Empty));
        Assert.False(Engine.SetRecordRowValues(_player, "skills", 1, Skill(1, "jump")));
        Assert.False(Engine.SetRecordGrid(_player, "skills", 0, 0, "one"));
        Assert.False(Engine.RemoveRecordRow(_player, "skills", 1));

        Assert.Equal("1,jump", Engine.QueryRecordRowValues(_player, "skills", 0)!.ToString());
        Assert.Empty(_battle.Messages);
        Assert.Equal(
            [
                "error add record row values failed, skills",
                "error set record row values faield, skills",
                "error set record grid failed, skills",
                "error remove record row failed, skills",
            ], _battle.TakeErrors());
    }

    static VarList Skill(int id, string name)
    {
        var row = new VarList();
        row.AddInt32(id);
        row.AddString(name);
        return row;
    }

    [Fact]
    public void Flags_lie_64_to_a_row()
    {
        Assert.True(Engine.SetRecordFlag(_player, "flags", 130));
        Assert.True(Engine.SetRecordFlag(_player, "flags", 63));
        // Flag 130 is bit 2 of row 2 (2 * 64 + 2), hence the 4, and it creates the rows before it.
        // Flag 63 is the top bit of row 0, the sign bit of a long.
        Assert.Equal([long.MinValue, 0, 4], Flags());

        Assert.True(Engine.ClearRecordFlag(_player, "flags", 130));
        // Flag 200 would lie in row 3, which does not exist. Clearing it succeeds and adds no row.
        Assert.True(Engine.ClearRecordFlag(_player, "flags", 200));
        Assert.Equal([long.MinValue, 0, 0], Flags());

        long[] Flags() => [.. Enumerable.Range(0, Engine.GetRecordRows(_player, "flags")).Select(row => (long)Engine.QueryRecordGrid(_player, "flags", row, 0))];
    }

    [Fact]
    public void Command_reaches_the_handlers_of_its_addressee_and_goes_back_to_the_pool()
    {
        var heard = new List<string>();
        var inner = default(SimCommand.Para);
        Engine.AddCommandCallback(_player, SimCommandID.damageTarget, para =>
        {
            heard.Add(para.ToString());
            // Ends the recursion: the command sent below comes back to this same handler.
            if (heard.Count > 1) return;
            inner = SimCommand.damageTarget.Create(_player, new(5, 2), 30);
            // The outer command is still in use while its handler runs, so the pool must hand out
            // another object.
            Assert.NotSame(para, inner);
            Engine.CommandToObject(inner);
        });

        var command = SimCommand.damageTarget.Create(_player, new(5, 2), 120);
        Assert.True(Engine.CommandToObject(command));
        Assert.Equal([$"damageTarget,{_player}, target:5-2, damage:120", $"damageTarget,{_player}, target:5-2, damage:30"], heard);

        // Released last, handed out first.
        Assert.Same(command, SimCommand.Factory.get(_player, SimCommandID.damageTarget));
        // The inner command was finished first, inside the handler, so it lies beneath the outer
        // one in the pool.
        Assert.Same(inner, SimCommand.Factory.get(_player, SimCommandID.damageTarget));

        // Unlike attributes and records, a command to a missing object is logged.
        Assert.False(Engine.CommandToObject(SimCommand.born.Create(new(0, 99))));
        Assert.Equal(["error CommandToObject, simObject not found, 0-99,born"], _battle.TakeErrors());
    }

    [Fact]
    public void Every_command_has_its_text()
    {
        // The place in the list is the numeric value of the ID, so reordering SimCommandID breaks
        // the test. IDs 13 and 19 have no command and give null.
        var texts = Enumerable.Range(0, (int)SimCommandID.count).Select(id => Empty(SimCommand.Factory.get(new(3, 7), (SimCommandID)id))?.ToString());

        Assert.Equal(
            [
                "killTarget,3-7, target:0-0", "beKilled,3-7, killer:0-0", "damageTarget,3-7, target:0-0, damage:0", "beDamage,3-7, source:0-0, damage:0",
                "relive,3-7", "healTarget,3-7, target:0-0, hp:0", "beHeal,3-7, source:0-0, hp:0", "collisionEnemy,3-7, target:0-0", "born,3-7",
                "backShieldDestroy,3-7", "modelChangeEnd,3-7", "outFight,3-7", "inFight,3-7", null, "beforeBeKilled,3-7,killer:0-0",
                "useSkill,3-7,skillId:0,uiPos:0", "addSkill,3-7,skillId:0,uiPos:0", "removeSkill,3-7,skillId:0,uiPos:0", "modelChangeBegin,3-7", null,
                "startMowang,3-7", "beginMove,3-7,moveType:stop", "moved,3-7,moveResult:succceed", "pickupItem,3-7,item:0-0", "allPlayerCreated,3-7",
                "cantBeKill,3-7,killer:0-0", "campFlagCreate,3-7,flag:0-0,camp:0", "campFlagDestroy,3-7,flag:0-0,camp:0", "shieldDestroy,3-7", "occupyFloor,3-7",
            ], texts);
    }

    /// <summary>A command from the pool still has the values of its last use.</summary>
    static SimCommand.Para? Empty(SimCommand.Para? command)
    {
        // Setting null gives a value type its default, such as 0 or 0-0. Only fields declared by
        // the command's own class are reset, so the addressee 3-7 survives. A null command has no
        // fields to loop over and is returned as null.
        foreach (var field in command?.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly) ?? []) field.SetValue(command, null);
        return command;
    }
}
