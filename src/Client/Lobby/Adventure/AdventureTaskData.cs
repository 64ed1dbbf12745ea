/*
 * Presents one server task as a row of the adventure window, reading from the wrapped
 * NetTaskInfo.Item and its table entry at each request and storing nothing itself. The owner
 * drives it: Update renews the countdown and SetChanged the progress text, while a changed set of
 * tasks means new objects.
 */
namespace Skarn.Client;

/// <summary>A task with its progress, what it brings, and how long it stays.</summary>
public sealed class AdventureTaskData(NetTaskInfo.Item item) : BindableDataProvider
{
    public int taskId => item.id;

    /// <summary>
    /// Only the first award is shown. A task without any gives "0" as its value and no icon.
    /// </summary>
    TaskDataSet.Task.AwardItem? Award => item.data.awardItems.FirstOrDefault();

    bool IsForHero => item.data.taskRandomDataType == TaskRandomDataType.heroIndex;

    /// <summary>Time has passed.</summary>
    public void Update() => SetChanged("LeftTime");

    public void SetChanged() => SetChanged("Progress");

    /// <summary>
    /// A refresh type other than week or day has no countdown and leaves the text empty.
    /// </summary>
    string GetLeftTime() => item.refreshType switch
    {
        NetTaskInfo.RefreshType.week => TextManager.GetWeekRefreshTimeText("AdventureWeekTaskCountDown"),
        NetTaskInfo.RefreshType.day => TextManager.GetDayRefreshTimeText("AdventureDayTaskCountDown"),
        _ => "",
    };

    /// <summary>
    /// The description gets the hero's name as {0}, empty for tasks without one, and the needed
    /// amount as {1}.
    /// </summary>
    public override string GetString(string key) => key switch
    {
        "Desc" => TextManager.GetText(item.data.description, IsForHero ? RoleNameDatabase.GetRoleName(item.randomData) : "", item.maxProgress),
        "Progress" => $"{item.progress}/{item.maxProgress}",
        "RewardValue" => $"{Award?.amount ?? 0}",
        "LeftTime" => GetLeftTime(),
        _ => "",
    };

    public override int GetInt(string key) => key switch
    {
        "Current" => item.progress,
        "Max" => item.maxProgress,
        _ => 0,
    };

    public override bool GetBool(string key) => key == "IsDone" && item.state == NetTaskInfo.TaskState.finished;

    public override Sprite? GetSprite(string key) => key switch
    {
        "Icon" => SpriteDatabase.current.GetSprite("TaskIcon", item.data.icon),
        // Better than any sign: the hero himself.
        "Picture" => (IsForHero ? RoleIconDatabase.GetHeadIcon(item.randomData, 1) : null) ?? GetSprite("Icon"),
        "RewardIcon" when Award != null => SpriteDatabase.current.GetSprite(Award.name, 0),
        _ => null,
    };

    /// <summary>
    /// Colours count from 0 but these task types from 1: adventureTask0 takes colour 0,
    /// adventureTask2 colour 2.
    /// </summary>
    public override Color GetColor(string key) => key switch
    {
        "PanelColor" => ColorDatabase.current.GetColor("TaskPanel", (int)item.taskType - 1),
        "LeftTimeColor" => ColorDatabase.current.GetColor("TaskPanelLeftTime", (int)item.taskType - 1),
        _ => Color.White,
    };
}
