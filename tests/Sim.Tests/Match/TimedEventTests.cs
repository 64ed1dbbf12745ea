namespace Skarn.Sim.Tests;

public sealed class TimedEventTests
{
    static readonly ItemManager.SpawnTransform[] Places = [new(-500, 0, 0, 0), new(-300, 0, 0, 0), new(0, 0, 0, 0), new(300, 0, 0, 0), new(500, 0, 0, 0)];

    static TestBattle Begin(CreateType type, int amount, string item) => new(content: config =>
    {
        config.createDataList.Clear();
        config.SetWaitStartTime(1000);
        config.AddCreateEvent(new()
        {
            time = 2000,
            itemConfigName = item,
            createType = type,
            randomAmount = amount,
            transforms = Places,
            camp = 1,
            hasPreNotice = true,
            preNoticeTime = 500,
            preNotices = [new("map", "soon", "")],
            notices = [new("map", "now", ""), new("text", "now", "")],
        });
    });

    /// <summary>Times count from the end of the start wait. The notice before already names the places that were drawn.</summary>
    [Theory]
    [InlineData(CreateType.all, 0, SampleContent.Rock, 5, 1)]
    [InlineData(CreateType.random, 3, SampleContent.Rock, 3, 1)]
    [InlineData(CreateType.random, 9, SampleContent.Rock, 5, 1)]
    [InlineData(CreateType.random, 0, SampleContent.Rock, 0, 1)]
    [InlineData(CreateType.npc, 2, SampleContent.Wolf, 2, -1)]
    [InlineData(CreateType.None, 2, SampleContent.Rock, 0, 1)]
    public void Things_appear_where_the_notices_said(CreateType type, int amount, string item, int count, int camp)
    {
        using var battle = Begin(type, amount, item);
        battle.Run(1500);
        var soon = battle.TakeSent(SimCustomID.setNotice);
        Assert.Equal(count, soon.Distinct().Count());
        battle.Run(1450);
        Assert.Empty(Things());

        battle.Run();
        Assert.Equal(soon.Select(PlaceOf), Things().Select(thing => battle.PlaceOf(thing)));
        Assert.All(Things(), thing => Assert.Equal(camp, Engine.GetInt(thing, Attr.camp)));
        Assert.Equal(soon.SelectMany(notice => new[] { notice.Replace("soon", "now"), notice.Replace("soon", "now").Replace("map", "text") }), battle.TakeSent(SimCustomID.setNotice));
        Assert.Empty(battle.TakeErrors());

        List<ObjectID> Things() => Engine.GetObjectsByLogicType(item == SampleContent.Wolf ? LogicType.liveItem : LogicType.obstacleItem) ?? [];
        static string PlaceOf(string notice) => string.Join(',', notice.Split(',')[^2..]);
    }

    [Fact]
    public void Only_npcs_come_as_npcs()
    {
        using var battle = Begin(CreateType.npc, 2, SampleContent.Rock);
        battle.Run(3000);
        Assert.Equal(["error 获取Npc道具错误！" + SampleContent.Rock], battle.TakeErrors());
    }

    [Fact]
    public void Notices_of_the_mode_count_from_the_scene_on()
    {
        using var battle = new TestBattle(content: config =>
        {
            config.SetWaitStartTime(1000);
            config.AddNotice(new() { frameTime = 500, type = "text", key = "later", posX = 1, posZ = 2 });
            config.AddNotice(new() { type = "text", key = "first", content = "go" });
        });
        Assert.Equal(["setNotice text,first,go,0,0"], battle.TakeSent(SimCustomID.setNotice));
        battle.Run(450);
        Assert.Empty(battle.TakeSent(SimCustomID.setNotice));
        battle.Run();
        Assert.Equal(["setNotice text,later,,1,2"], battle.TakeSent(SimCustomID.setNotice));
    }
}
