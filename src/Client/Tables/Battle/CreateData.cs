using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Something that happens at a time: milliseconds after the start wait.</summary>
public abstract class EventDatas
{
    /// <summary>For authors only.</summary>
    public string Type = "";
    public int FrameTime;
}

/// <summary>Items or NPCs that appear.</summary>
public sealed class CreateData : EventDatas
{
    public netItemConfig? item;
    public CreateType createType;

    /// <summary>How many of the places are drawn, if they are.</summary>
    public int randomAmount;
    public List<SpawnTransform> Transforms = [];
    public int camp = -1;
    public bool hasPreNotice;
    public int preNoticeTime;
    public List<SimEventConfig.CreateData.NoticeData> preNotices = [];
    public List<SimEventConfig.CreateData.NoticeData> notices = [];
}

/// <summary>A place in whole units, and a heading in degrees.</summary>
public record struct SpawnTransform(Int3 Pos, int Angle);
