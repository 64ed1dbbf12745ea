using Skarn.Sim;

namespace Skarn.Client;

/// <summary>One kind of event of a scene.</summary>
public abstract class TimeEventData : DataAsset
{
    /// <summary>This event as one of a kind; none when it is another.</summary>
    public T? Get<T>() where T : TimeEventData => this as T;

    public List<CreateData>? GetCreatDatas => Get<CreateEvent>()?.scuffleList;

    /// <summary>Hands events to the battle that begins. Those without a thing or a place are left out.</summary>
    public void LoadSimCreateData(List<CreateData> creatEvents)
    {
        foreach (var data in creatEvents)
        {
            if (data.item == null || data.Transforms.Count == 0) continue;
            ConfigManage.Instance!.AddCreateEvent(new()
            {
                time = data.FrameTime,
                itemConfigName = data.item.Name,
                createType = data.createType,
                randomAmount = data.randomAmount,
                camp = data.camp,
                hasPreNotice = data.hasPreNotice,
                preNoticeTime = data.preNoticeTime,
                transforms = [.. data.Transforms.Select(place => new ItemManager.SpawnTransform(place.Pos.x, place.Pos.y, place.Pos.z, place.Angle))],
                preNotices = [.. data.preNotices],
                notices = [.. data.notices],
            });
        }
    }
}
