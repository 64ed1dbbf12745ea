/*
 * Checks QxObject, which holds named attributes and records and tells handlers about changes. Hero
 * is a minimal object whose two switches decide whether handlers are called and whether they may
 * wait for names that do not exist yet. OnAttr and OnRecord turn each change into a line in
 * _changes, which the tests compare with the expected history. Refused changes must throw before
 * anything is altered or told, while queries answer with a null value, -1 or 0.
 */
using System.Runtime.CompilerServices;

namespace Skarn.Foundation.Tests;

public class QxObjectTests
{
    sealed class Hero : QxObject
    {
        public Hero()
        {
            objId = new(1, 2);
            attributes = new();
            records = new();
        }

        public bool Silent { get; set; }
        public bool Delays { get; init; }

        /// <summary>
        /// Asked anew at changes, so a test can silence the object midway and let it speak again.
        /// </summary>
        public override bool needInvokeCallback => !Silent;
        public override bool delayAddCallback => Delays;
    }

    /// <summary>
    /// xUnit makes a new instance for each test, so the list starts empty.
    /// </summary>
    readonly List<string> _changes = [];

    /// <summary>
    /// Writes the values down during the call, so the line shows what the change held at that
    /// moment, whatever becomes of the change object later.
    /// </summary>
    void OnAttr(AttrCallbackPara change) => _changes.Add($"{change.objId} {change.attrName}: {change.oldValue} -> {change.newValue}");

    /// <summary>
    /// The switch binds tighter than the plus, so its result is appended to the prefix. A change
    /// without a case of its own, such as clear, is shown by its opType.
    /// </summary>
    void OnRecord(RecordOpPara change) => _changes.Add($"{change.objId} {change.recName}: " + change switch
    {
        RecordAddRowCallbackPara add => $"row {add.row} is {add.rowValues}",
        RecordUpdateRowCallbackPara update => $"row {update.row} was {update.oldValue}, is {update.newValue}",
        RecordUpdateGridCallbackPara grid => $"cell {grid.row},{grid.col} was {grid.oldValue}, is {grid.newValue}",
        RecordRemoveRowCallbackPara remove => $"row {remove.row} was {remove.oldValue}",
        _ => change.opType.ToString(),
    });

    static VarList Row(int id, string name)
    {
        var row = VarList.Create(2);
        row.SetInt32(0, id);
        row.SetString(1, name);
        return row;
    }

    /// <summary>
    /// The column kinds match the cells Row makes; a row of other kinds or another length is
    /// refused.
    /// </summary>
    static Hero WithBag()
    {
        var hero = new Hero();
        hero.AddRecord("bag", [VarType.Int32, VarType.String], true, false);
        return hero;
    }

    [Fact]
    public void Who_has_stopped_listening_is_not_kept_for_ever()
    {
        var hero = WithBag();
        hero.AddAttr("hp", VarType.Int32);
        var window = ListenForAWhile();
        // A delegate still held in the callbacks would keep its target alive, so the collection
        // below succeeds only if none is left after this call.
        hero.TrimCallbacks();
        GC.Collect();
        Assert.False(window.IsAlive);

        // Not inlined, so that the local listener does not live on in the test's own frame and
        // keep the object from being collected.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference ListenForAWhile()
        {
            // A second instance of this class serves as listener, since xUnit holds on to the
            // first.
            var listener = new QxObjectTests();
            hero.AddAttrCallback("hp", listener.OnAttr);
            hero.AddRecordCallback("bag", listener.OnRecord);
            hero.RemoveAttrCallback("hp", listener.OnAttr);
            hero.RemoveRecordCallback("bag", listener.OnRecord);
            return new(listener);
        }
    }

    [Fact]
    public void Every_set_tells_old_and_new_value_unless_the_object_is_silent()
    {
        var hero = new Hero();
        hero.AddAttr("hp", VarType.Int32);
        Assert.True(hero.AddAttrCallback("hp", OnAttr));

        hero.SetAttr("hp", 5);
        // Setting the same value is told as well; there is no check for a real change.
        hero.SetAttr("hp", 5);
        hero.Silent = true;
        hero.SetAttr("hp", "full");     // the kind may change
        hero.Silent = false;
        hero.RemoveAttrCallback("hp", OnAttr);
        // The handler is gone, so 7 is stored but not told. Together with the silent set, two of
        // the four sets leave a line.
        hero.SetAttr("hp", 7);

        Assert.Equal(["1-2 hp: 0 -> 5", "1-2 hp: 5 -> 5"], _changes);
        Assert.Equal<VarData>(7, hero.QueryAttr("hp"));
        Assert.Equal(VarData.Null, hero.QueryAttr("mp"));
    }

    [Fact]
    public void Handlers_of_missing_names_wait_only_where_the_object_allows_it()
    {
        var strict = new Hero();
        // Without Delays the handler is refused, not kept: adding and setting hp afterwards tells
        // nothing.
        Assert.False(strict.AddAttrCallback("hp", OnAttr));
        strict.AddRecordCallback("bag", OnRecord);
        strict.AddAttr("hp", VarType.Int32);
        strict.SetAttr("hp", 1);
        strict.AddRecord("bag", [], false, false);
        strict.ClearRecord("bag");
        Assert.Empty(_changes);

        var patient = new Hero { Delays = true };
        // Nothing waits under this name yet, so there is nothing to remove.
        Assert.False(patient.RemoveAttrCallback("hp", OnAttr));
        Assert.True(patient.AddAttrCallback("hp", OnAttr));
        // The same handler is added twice, yet the set of hp below gives one line, so a repeat
        // does not count.
        Assert.True(patient.AddAttrCallback("hp", OnAttr));
        Assert.True(patient.AddAttrCallback("mp", OnAttr));
        // A waiting handler can be withdrawn before its name exists, so the later set of mp stays
        // silent.
        Assert.True(patient.RemoveAttrCallback("mp", OnAttr));
        patient.AddRecordCallback("bag", OnRecord);
        patient.AddAttr("hp", VarType.Int32);
        patient.AddAttr("mp", VarType.Int32);
        patient.AddRecord("bag", [], false, false);
        // Adding an attribute or a record is no change in itself; the waiting handlers are only
        // attached.
        Assert.Empty(_changes);

        patient.SetAttr("hp", 1);
        patient.SetAttr("mp", 1);
        patient.ClearRecord("bag");
        Assert.Equal(["1-2 hp: 0 -> 1", "1-2 bag: clear"], _changes);
    }

    [Fact]
    public void Record_changes_are_told_after_they_were_made()
    {
        var hero = WithBag();
        hero.AddRecordCallback("bag", OnRecord);
        var rows = new List<int>();
        // Reads the record from inside the handler. The counts 1, 2, 3 while adding, and 2 and 0
        // for removing and clearing, show that the change is already made.
        hero.AddRecordCallback("bag", _ => rows.Add(hero.GetRecordRows("bag")));

        Assert.Equal(0, hero.AddRecordRow("bag", -1, Row(1, "key")));
        Assert.Equal(1, hero.AddRecordRow("bag", 1, Row(2, "map")));
        // Inserting at 0 moves the others down, so the order is hat, key, map; the row and cell
        // numbers below refer to that order.
        Assert.Equal(0, hero.AddRecordRow("bag", 0, Row(3, "hat")));
        hero.SetRecordRow("bag", 1, Row(4, "egg"));
        hero.UpdateRecordGrid("bag", 2, 1, "bow");
        hero.RemoveRecordRow("bag", 0);
        hero.ClearRecord("bag");

        Assert.Equal(
        [
            "1-2 bag: row 0 is 1,key",
            "1-2 bag: row 1 is 2,map",
            "1-2 bag: row 0 is 3,hat",
            "1-2 bag: row 1 was 1,key, is 4,egg",
            "1-2 bag: cell 2,1 was map, is bow",
            "1-2 bag: row 0 was 3,hat",
            "1-2 bag: clear",
        ], _changes);
        Assert.Equal([1, 2, 3, 3, 3, 2, 0], rows);
    }

    [Fact]
    public void Refused_changes_name_the_fault_and_leave_the_object_alone()
    {
        var hero = WithBag();
        hero.AddAttr("hp", VarType.Int32);
        hero.AddRecordRow("bag", 0, Row(1, "key"));
        hero.AddRecordCallback("bag", OnRecord);
        var wrongKind = Row(1, "key");
        // Makes the first cell an Int64, where the column wants an Int32; the number itself would
        // fit.
        wrongKind.SetInt64(0, 1);

        Refused("AddAttr failed, exists same attribute:hp", () => hero.AddAttr("hp", VarType.Int32));
        Refused("SetAttr failed, not found mp", () => hero.SetAttr("mp", 1));
        Refused("add record failed, exists same rec, bag", () => hero.AddRecord("bag", [], false, false));
        Refused("add record row failed, not found rec, box", () => hero.AddRecordRow("box", 0, VarList.Empty));
        Refused("add record row failed, not found rec, bag", () => hero.AddRecordRow("bag", 0, VarList.Empty));
        Refused("add record row failed, not found rec, bag", () => hero.AddRecordRow("bag", 0, wrongKind));
        Refused("set record row failed, not found rec, box", () => hero.SetRecordRow("box", 0, VarList.Empty));
        Refused("set record row failed, bag", () => hero.SetRecordRow("bag", 1, Row(1, "key")));
        Refused("set record row failed, bag", () => hero.SetRecordRow("bag", 0, wrongKind));
        Refused("remove record row failed, not found rec, box", () => hero.RemoveRecordRow("box", 0));
        Refused("remove record row failed, bag", () => hero.RemoveRecordRow("bag", -1));
        Refused("update record grid failed, not found rec, box", () => hero.UpdateRecordGrid("box", 0, 0, 1));
        Refused("update reocrd grid failed, bag", () => hero.UpdateRecordGrid("bag", 0, 2, 1));
        Refused("update reocrd grid failed, bag", () => hero.UpdateRecordGrid("bag", 0, 0, 1L));
        Assert.True(hero.ClearRecord("box"));

        // The one row from the start is still there unchanged, and no handler was called.
        Assert.Equal("\tname:bag\n\t\t0:1,key\n", hero.GetRecord("bag")!.ToString());
        Assert.Empty(_changes);

        // Func<object> takes these calls because the lambda boxes a bool or int result. Throws
        // wants exactly this exception type, not a derived one.
        static void Refused(string message, Func<object> change) =>
            Assert.Equal(message, Assert.Throws<InvalidOperationException>(change).Message);
    }

    [Fact]
    public void Queries_answer_absence_without_failing()
    {
        var hero = WithBag();
        hero.AddRecordRow("bag", 0, Row(1, "key"));

        Assert.Equal<VarData>("key", hero.QueryRecordGridValue("bag", 0, 1));
        // The five misses are a column below and past the range, a row past and below it, and a
        // record that does not exist.
        foreach (var (name, row, col) in new[] { ("bag", 0, -1), ("bag", 0, 2), ("bag", 1, 0), ("bag", -1, 0), ("box", 0, 0) })
            Assert.Equal(VarData.Null, hero.QueryRecordGridValue(name, row, col));
        Assert.Null(hero.QueryRecordRowValues("bag", 1));
        Assert.Null(hero.QueryRecordColValues("bag", 2));
        Assert.Equal(-1, hero.FindRecordRow("box", 0, 1));
        Assert.Equal(0, hero.GetRecordRows("box"));
    }

    [Fact]
    public void Changes_in_the_steady_state_allocate_nothing()
    {
        var hero = WithBag();
        hero.AddAttr("hp", VarType.Int32);
        var calls = 0;
        hero.AddAttrCallback("hp", _ => calls++);
        hero.AddRecordCallback("bag", _ => calls++);
        var row = Row(1, "key");
        // One round beforehand lets lists and caches grow, so that the measured rounds show the
        // steady state.
        Change();
        var before = GC.GetAllocatedBytesForCurrentThread();

        for (var i = 0; i < 100; i++) Change();

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // Each round makes six changes, one to the attribute and five to the record, and 1 + 100
        // rounds give 606. Clearing counts although the record is already empty.
        Assert.Equal(606, calls);

        void Change()
        {
            hero.SetAttr("hp", calls);
            // The same row is passed each time, so building it does not enter the measurement.
            hero.AddRecordRow("bag", 0, row);
            hero.SetRecordRow("bag", 0, row);
            hero.UpdateRecordGrid("bag", 0, 0, calls);
            hero.RemoveRecordRow("bag", 0);
            hero.ClearRecord("bag");
        }
    }
}
