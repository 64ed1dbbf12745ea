/*
 * Reads the player's tasks out of task_rec and joins each row with its entry in TaskDataSet.
 * Nothing is cached: a query builds new items, and onChanged tells listeners to ask again, on
 * entering the game and at any operation on the record while ingame. Submit and PayFinish send a
 * request without a result, whose outcome arrives as a change of the record.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>The player's tasks. The server counts them, and gives what they bring.</summary>
public sealed class NetTaskInfo
{
    /// <summary>
    /// ReadItem casts the record's numbers straight to these enums, so the order of the members
    /// must match what the server stores. The last one, count, is the number of those before it,
    /// here 4.
    /// </summary>
    public enum TaskType { normal, adventureTask0, adventureTask1, adventureTask2, count }

    public enum RefreshType { none, day, week, rankSeason, adventureSeason, count }

    public enum TaskState { none, accepted, finished, submitted, count }

    static NetTaskInfo() => Application.Ended += static () => Instance = null!;

    /// <summary>A task as it stood when it was asked for, with what the table says of it.</summary>
    public sealed record Item(
        int id, int parentId, double acceptTime, TaskType taskType, RefreshType refreshType, TaskState state, int progress, int maxProgress,
        bool timeLimit, double beginTime, double endTime, int randomData, TaskDataSet.Task data);

    public NetTaskInfo()
    {
        Instance = this;
        NetManager.Instance.onNetStatusChanged += OnNetStatusChanged;
    }

    public static NetTaskInfo Instance { get; private set; } = null!;

    public event Action? onChanged;

    static QxObject? Player => NetManager.Instance.netMainPlayer;

    void OnNetStatusChanged(NetStatus oldStatus, NetStatus newStatus)
    {
        if (newStatus == NetStatus.ingame)
        {
            Player?.AddRecordCallback(PlayerRec.task_rec, OnRecordChanged);
            // Raised without waiting for an operation, since the record may differ from what
            // listeners saw before the connection.
            onChanged?.Invoke();
        }
        else if (oldStatus == NetStatus.ingame)
        {
            Player?.RemoveRecordCallback(PlayerRec.task_rec, OnRecordChanged);
        }
    }

    void OnRecordChanged(RecordOpPara para) => onChanged?.Invoke();

    /// <summary>What is done comes first, then what can be done.</summary>
    public List<Item> GetItemsByFilter(Predicate<VarList> filter) =>
        [.. ReadItems(filter).OrderBy(static item => GetOrder(item.state)).ThenBy(static item => item.data.taskType)];

    /// <summary>
    /// The enum's own order would not do: accepted is 1 and finished 2, yet finished tasks must
    /// lead. Tasks equal in rank and type keep the order of their rows, as OrderBy is stable.
    /// </summary>
    static int GetOrder(TaskState state) => state switch
    {
        TaskState.finished => 0,
        TaskState.accepted => 1,
        TaskState.submitted => 2,
        _ => 3,
    };

    /// <summary>
    /// Sorted by id and not by state, so that subtasks keep their places as they progress.
    /// </summary>
    public List<Item> GetSubItems(int taskId) => [.. ReadItems(row => row.GetInt32((int)RecTaskColumn.parentTask) == taskId).OrderBy(static item => item.id)];

    /// <summary>None for a task that the player does not have.</summary>
    public Item? GetItem(int taskId) => Player is { } player && player.FindRecordRow(PlayerRec.task_rec, (int)RecTaskColumn.id, taskId) is >= 0 and var row ? ReadItem(player, row, null) : null;

    static IEnumerable<Item> ReadItems(Predicate<VarList> filter)
    {
        // Runs lazily and asks for the player and the row count again at each step; the callers
        // here spread it into a list at once.
        for (var row = 0; Player is { } player && row < player.GetRecordRows(PlayerRec.task_rec); row++)
            if (ReadItem(player, row, filter) is { } item) yield return item;
    }

    static Item? ReadItem(QxObject player, int row, Predicate<VarList>? filter)
    {
        if (player.QueryRecordRowValues(PlayerRec.task_rec, row) is not { } values) return null;
        var id = values.GetInt32((int)RecTaskColumn.id);
        // A task that the table does not know is left out, so GetItem can give null even if the
        // row exists. Without a filter the comparison is null == false, which is false, and the
        // row is kept.
        if (TaskDataSet.current?[id] is not { } data || filter?.Invoke(values) == false) return null;
        return new(
            id,
            values.GetInt32((int)RecTaskColumn.parentTask),
            values.GetDouble((int)RecTaskColumn.acceptTime),
            (TaskType)values.GetInt8((int)RecTaskColumn.taskType),
            (RefreshType)values.GetInt8((int)RecTaskColumn.refreshType),
            (TaskState)values.GetInt8((int)RecTaskColumn.state),
            values.GetInt32((int)RecTaskColumn.progress),
            values.GetInt32((int)RecTaskColumn.maxProgress),
            values.GetBoolean((int)RecTaskColumn.timeLimit),
            values.GetDouble((int)RecTaskColumn.beginTime),
            values.GetDouble((int)RecTaskColumn.endTime),
            values.GetInt32((int)RecTaskColumn.randomData),
            data);
    }

    // ---- what the player wants; what comes too fast is dropped

    /// <summary>Hands in a task that is done.</summary>
    public void Submit(int taskId)
    {
        // The state is not checked here; the request goes out for whatever id is given.
        if (NetCustomCountDownManager.HalfSecondsCountDown("SubmitTask")) NetManager.Instance.SendCustom(ClientCustom.task, "submit", taskId);
    }

    /// <summary>Completes a task for the price that the table says.</summary>
    public void PayFinish(int taskId)
    {
        if (NetCustomCountDownManager.HalfSecondsCountDown("PayFinishTask")) NetManager.Instance.SendCustom(ClientCustom.task, "payFinish", taskId);
    }
}
