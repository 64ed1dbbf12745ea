namespace Skarn.Server;

/// <summary>What the player can do on a day and in a week to get on with the adventure.</summary>
public sealed partial class Account
{
    public const string TaskRows = "task_rec";

    const string TaskDay = "taskDay";

    // Columns.
    const int TaskId = 0, TaskRefreshType = 4, TaskStateNow = 5, TaskProgress = 6, TaskMaxProgress = 7, TaskHero = 11;

    const int NoTask = -1;

    static Attribute[] TaskAttributes => [new(TaskDay, 0, Stored: true)];

    static Record[] TaskRecords =>
    [
        new(TaskRows,
            [Number, Number, VarType.Double, VarType.Int8, VarType.Int8, VarType.Int8, Number, Number, Flag, VarType.Double, VarType.Double, Number], Stored: true),
    ];

    /// <summary>
    /// Brings the tasks of a new day and week, and the adventure of a new season. Says what the player has won in the last one but not taken.
    /// </summary>
    public List<(string Item, int Amount)> BeginDay(int day, DateTime now)
    {
        var last = GetInt(TaskDay);
        if (last == day) return [];
        SetAttr(TaskDay, day);
        SetAttr(DayAdventureValue, 0);
        var prizes = EnterAdventure(Adventure.SeasonOn(day));
        DrawTasks(TaskRefresh.day, now);
        if (WeekOf(last) != WeekOf(day)) DrawTasks(TaskRefresh.week, now);
        return prizes;
    }

    void DrawTasks(TaskRefresh refresh, DateTime now)
    {
        for (var row = GetRecordRows(TaskRows) - 1; row >= 0; row--)
            if ((byte)QueryRecordGridValue(TaskRows, row, TaskRefreshType) == (byte)refresh) RemoveRecordRow(TaskRows, row);
        foreach (var task in Tasks.Draw(refresh))
        {
            var hero = task.AttrName == Deed.heroBattles ? DrawHero() : 0;
            AddRow(TaskRows, task.Id, NoTask, now.ToOADate(), (byte)task.TaskType, (byte)refresh, (byte)TaskState.accepted, 0, task.MaxAttrValue, false, 0.0, 0.0, hero);
        }
    }

    /// <summary>One that the player owns.</summary>
    int DrawHero()
    {
        var owned = Server.Heroes.All.Where(hero => HasHero(hero.Index)).ToArray();
        return owned.Length == 0 ? Server.Heroes.First[0] : owned[Random.Shared.Next(owned.Length)].Index;
    }

    /// <summary>What a battle has brought on the way of the adventure, and for the tasks that it has completed.</summary>
    internal IEnumerable<TaskKind.Award> CountDeeds(Deeds deeds, int seconds)
    {
        List<TaskKind.Award> awards = [new(Adventure.Sweet, CountAdventureValue(Adventure.ForBattle(seconds, deeds.Item.rank)))];
        for (var row = 0; row < GetRecordRows(TaskRows); row++)
        {
            if (StateOf(row) != TaskState.accepted || Tasks.Find(GetTask(row, TaskId)) is not { } task) continue;
            var (progress, most) = (GetTask(row, TaskProgress), GetTask(row, TaskMaxProgress));
            // Results are the word of clients, so that any number may stand there.
            var counted = Math.Clamp(deeds.Count(task.AttrName, GetTask(row, TaskHero)), 0, most - progress);
            if (counted == 0) continue;
            UpdateRecordGrid(TaskRows, row, TaskProgress, progress + counted);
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

    int GetTask(int row, int column) => (int)QueryRecordGridValue(TaskRows, row, column);

    TaskState StateOf(int row) => (TaskState)(byte)QueryRecordGridValue(TaskRows, row, TaskStateNow);

    void SetTaskState(int row, TaskState state) => UpdateRecordGrid(TaskRows, row, TaskStateNow, (byte)state);

    /// <summary>Puts away a task that is done. It has brought its award already.</summary>
    public void SubmitTask(int id)
    {
        if (FindRecordRow(TaskRows, TaskId, id) is >= 0 and var row && StateOf(row) == TaskState.finished) SetTaskState(row, TaskState.submitted);
    }

    /// <summary>Completes a task for its price. False, and nothing paid, when that cannot be.</summary>
    public bool PayForTask(int id, VarList notice)
    {
        if (FindRecordRow(TaskRows, TaskId, id) is not (>= 0 and var row) || StateOf(row) != TaskState.accepted || Tasks.Find(id) is not { } task) return false;
        if (!Ledger.Take(this, task.PayFinishCapitalType, task.PayFinishCapitalAmount)) return false;
        UpdateRecordGrid(TaskRows, row, TaskProgress, GetTask(row, TaskMaxProgress));
        foreach (var award in Finish(row, task)) Ledger.Give(this, award.Name, award.Amount, notice);
        return true;
    }
}
