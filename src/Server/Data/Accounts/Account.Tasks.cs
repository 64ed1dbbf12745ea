namespace Skarn.Server;

/// <summary>What the player can do on a day and in a week to get on with the adventure.</summary>
public sealed partial class Account
{
    const string TaskDay = "taskDay";

    const int NoTask = -1;

    static Attribute[] TaskAttributes => [new(TaskDay, 0, Stored: true)];

    static Record[] TaskRecords =>
    [
        new(PlayerRec.task_rec,
            [Number, Number, VarType.Double, VarType.Int8, VarType.Int8, VarType.Int8, Number, Number, Flag, VarType.Double, VarType.Double, Number], Stored: true),
    ];

    /// <summary>
    /// Brings the tasks of a new day and week, and the adventure of a new season. Says what the player has won in the last one but not taken.
    /// </summary>
    public List<(string Item, int Amount)> BeginDay(int day, DateTime now)
    {
        var last = GetInt(TaskDay);
        if (IsSameDay(last, day)) return [];
        SetAttr(TaskDay, day);
        SetAttr(DayAdventureValue, 0);
        var prizes = EnterAdventure(Adventure.SeasonOn(day));
        DrawTasks(TaskRefresh.day, now);
        if (WeekOf(last) != WeekOf(day)) DrawTasks(TaskRefresh.week, now);
        return prizes;
    }

    void DrawTasks(TaskRefresh refresh, DateTime now)
    {
        for (var row = GetRecordRows(PlayerRec.task_rec) - 1; row >= 0; row--)
            if ((byte)QueryRecordGridValue(PlayerRec.task_rec, row, (int)RecTaskColumn.refreshType) == (byte)refresh) RemoveRecordRow(PlayerRec.task_rec, row);
        foreach (var task in Tasks.Draw(refresh))
        {
            var hero = task.AttrName == Deed.heroBattles ? DrawHero() : 0;
            AddRow(PlayerRec.task_rec, task.Id, NoTask, now.ToOADate(), (byte)task.TaskType, (byte)refresh, (byte)TaskState.accepted, 0, task.MaxAttrValue, false, 0.0, 0.0, hero);
        }
    }

    /// <summary>One that the player owns.</summary>
    int DrawHero()
    {
        var owned = Heroes.All.Where(hero => HasHero(hero.Index)).ToArray();
        return owned.Length == 0 ? Heroes.First[0] : owned[Random.Shared.Next(owned.Length)].Index;
    }

    /// <summary>What a battle has brought on the way of the adventure, and for the tasks that it has completed.</summary>
    internal List<TaskKind.Award> CountDeeds(Deeds deeds, int seconds) =>
        [new(Adventure.Sweet, CountAdventureValue(Adventure.ForBattle(seconds, deeds.Item.rank))), .. CountDeeds(deeds.Count)];

    /// <summary>What the tasks bring that are completed by so much of each deed. Some are for one hero.</summary>
    internal List<TaskKind.Award> CountDeeds(Func<Deed, int, int> count)
    {
        List<TaskKind.Award> awards = [];
        for (var row = 0; row < GetRecordRows(PlayerRec.task_rec); row++)
        {
            if (StateOf(row) != TaskState.accepted || Tasks.Find(GetTask(row, RecTaskColumn.id)) is not { } task) continue;
            var (progress, most) = (GetTask(row, RecTaskColumn.progress), GetTask(row, RecTaskColumn.maxProgress));
            // Results are the word of clients, so that any number may stand there.
            var counted = Math.Clamp(count(task.AttrName, GetTask(row, RecTaskColumn.randomData)), 0, most - progress);
            if (counted == 0) continue;
            UpdateRecordGrid(PlayerRec.task_rec, row, (int)RecTaskColumn.progress, progress + counted);
            if (progress + counted == most) awards.AddRange(Finish(row, task));
        }
        return awards;
    }

    /// <summary>Players need not hand it in: the caller gives them what it brings.</summary>
    TaskKind.Award[] Finish(int row, TaskKind task)
    {
        SetTaskState(row, TaskState.finished);
        return task.AwardItems;
    }

    int GetTask(int row, RecTaskColumn column) => GetInt(PlayerRec.task_rec, row, column);

    TaskState StateOf(int row) => (TaskState)(byte)QueryRecordGridValue(PlayerRec.task_rec, row, (int)RecTaskColumn.state);

    void SetTaskState(int row, TaskState state) => UpdateRecordGrid(PlayerRec.task_rec, row, (int)RecTaskColumn.state, (byte)state);

    /// <summary>Puts away a task that is done. It has brought its award already.</summary>
    public void SubmitTask(int id)
    {
        if (FindRecordRow(PlayerRec.task_rec, (int)RecTaskColumn.id, id) is >= 0 and var row && StateOf(row) == TaskState.finished) SetTaskState(row, TaskState.submitted);
    }

    /// <summary>Completes a task for its price. False, and nothing paid, when that cannot be.</summary>
    public bool PayForTask(int id, VarList notice)
    {
        if (FindRecordRow(PlayerRec.task_rec, (int)RecTaskColumn.id, id) is not (>= 0 and var row) || StateOf(row) != TaskState.accepted || Tasks.Find(id) is not { } task) return false;
        if (!Ledger.Take(this, task.PayFinishCapitalType, task.PayFinishCapitalAmount)) return false;
        UpdateRecordGrid(PlayerRec.task_rec, row, (int)RecTaskColumn.progress, GetTask(row, RecTaskColumn.maxProgress));
        foreach (var award in Finish(row, task)) Ledger.Give(this, award.Name, award.Amount, notice);
        return true;
    }
}
