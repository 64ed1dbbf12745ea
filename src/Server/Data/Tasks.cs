namespace Skarn.Server;

/// <summary>What tasks count. The table calls it by these names.</summary>
enum Deed { battles, teamBattles, heroBattles, kills, score, bestThree, firstPlaces, campWins, mvp }

// Clients know these by their numbers.

enum TaskType { normal, adventureTask0, adventureTask1, adventureTask2 }

enum TaskRefresh : byte { none, day, week }

/// <summary>Done ones have brought their award. Players see them until they are put away, or until others take their place.</summary>
enum TaskState : byte { none, accepted, finished, submitted }

/// <summary>Something to do in battles, and what it brings once.</summary>
sealed record TaskKind(int Id, TaskType TaskType, Deed AttrName, int MaxAttrValue, TaskKind.Award[] AwardItems, CapitalType PayFinishCapitalType, int PayFinishCapitalAmount)
{
    public sealed record Award(string Name, int Amount);

    public TaskRefresh Refresh => TaskType == TaskType.adventureTask0 ? TaskRefresh.day : TaskRefresh.week;
}

/// <summary>The tasks that players may get, by the table that clients show.</summary>
static class Tasks
{
    /// <summary>How many a player has for a day, and as many for a week.</summary>
    const int Drawn = 3;

    sealed record Table(TaskKind[] Datas);

    static readonly Dictionary<int, TaskKind> All = Content.ReadFile<Table>("collection/tasks").Datas.ToDictionary(static task => task.Id);

    /// <summary>None for one that has left the table since the player got it.</summary>
    public static TaskKind? Find(int id) => All.GetValueOrDefault(id);

    /// <summary>Those of one draw count different things.</summary>
    public static IEnumerable<TaskKind> Draw(TaskRefresh refresh)
    {
        var tasks = All.Values.Where(task => task.Refresh == refresh).ToArray();
        Random.Shared.Shuffle(tasks);
        return tasks.DistinctBy(static task => task.AttrName).Take(Drawn);
    }
}
