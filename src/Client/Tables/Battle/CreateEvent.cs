using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Creates items and NPCs at set times. Those who make content fill the list from the marks in a scene.</summary>
public sealed class CreateEvent : TimeEventData
{
    public List<CreateData> scuffleList = [];

    public void Clear() => scuffleList.Clear();

    public void Add(CreateData? value)
    {
        if (value != null) scuffleList.Add(value);
    }

    /// <summary>One event for each group of marks. All but the places is taken from the group's first.</summary>
    public void AddSpawnPos(Dictionary<string, List<SuffleSpawnPointIdentity>> groups)
    {
        foreach (var (key, marks) in groups)
        {
            var first = marks[0];
            Add(new()
            {
                Type = key,
                item = first.Item,
                FrameTime = first.Frametime,
                createType = first.creatType,
                camp = first.camp,
                Transforms = marks.ConvertAll(mark => BaseIdentity.GetTransform(mark.Node)),
            });
        }
    }

    /// <summary>One event for each mark; its places are drawn.</summary>
    public void AddSpawnRandomPoint(SuffleSpawnRandomPointIdentity[] list)
    {
        foreach (var mark in list)
        {
            Add(new()
            {
                Type = mark.curType,
                item = mark.Item,
                FrameTime = mark.Frametime,
                createType = CreateType.random,
                camp = mark.camp,
                randomAmount = mark.spawnCount,
                hasPreNotice = mark.hasPreNotice,
                preNoticeTime = mark.preNoticeTime,
                Transforms = mark.spawnPoints.ConvertAll(BaseIdentity.GetTransform),
                preNotices = mark.preNotices.ConvertAll(notice => notice.ToData()),
                notices = mark.notices.ConvertAll(notice => notice.ToData()),
            });
        }
    }
}
