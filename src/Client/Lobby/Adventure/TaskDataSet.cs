using Skarn.Net;

namespace Skarn.Client;

public enum TaskType { normal, adventureTask0, adventureTask1, adventureTask2, count }

/// <summary>What a task's random number means.</summary>
public enum TaskRandomDataType { none, heroIndex, count }

/// <summary>All tasks that players may get. In use from the moment when the lobby's scene has brought it. The server counts by the same table.</summary>
public sealed class TaskDataSet : DataAsset
{
    public Task?[] datas = [];

    readonly Dictionary<int, Task> mTaskDict = [];

    static TaskDataSet() => Application.Ended += static () => current = null;

    /// <summary>In here, as all else of that name belongs to the framework.</summary>
    public sealed class Task
    {
        public TaskType taskType;
        public TaskRandomDataType taskRandomDataType;
        public int id;
        public int parentTask = -1, preTask = -1;
        /// <summary>For completing it at once.</summary>
        public CapitalType payFinishCapitalType;
        public int payFinishCapitalAmount;
        /// <summary>Its number in the sprites of "TaskIcon".</summary>
        public int icon;
        /// <summary>{0} is the hero, for tasks that are for one; {1} how much there is to do.</summary>
        [TextKey] public string description = "";
        public AwardItem[] awardItems = [];
        /// <summary>What the server counts, and how much of it is needed.</summary>
        public string attrName = "";
        public long maxAttrValue;

        public sealed class AwardItem
        {
            /// <summary>An item, and the group of its sprite.</summary>
            public string name = "";
            public int amount;
            public string desc = "";
        }
    }

    public static TaskDataSet? current { get; private set; }

    protected override void OnLoaded()
    {
        current = this;
        mTaskDict.Clear();
        foreach (var task in datas)
            if (task != null && !mTaskDict.TryAdd(task.id, task)) Logger.Error("TaskDataSet, exists same task, " + task.id);
    }

    /// <summary>None for an unknown one, which is logged.</summary>
    public Task? this[int taskId]
    {
        get
        {
            if (mTaskDict.TryGetValue(taskId, out var task)) return task;
            Logger.Error($"未找到任务配置{taskId}");
            return null;
        }
    }

    public Task[] GetTasks(Predicate<Task> predicate) => [.. datas.OfType<Task>().Where(task => predicate(task))];
}
