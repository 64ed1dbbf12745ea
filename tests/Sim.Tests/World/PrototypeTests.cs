namespace Skarn.Sim.Tests;

public sealed class PrototypeTests
{
    static readonly string[] Kinds =
    [
        LogicType.scene, LogicType.player, LogicType.bullet, LogicType.bufferItem, LogicType.reGenerateItem, LogicType.skillItem, LogicType.obstacleItem,
        LogicType.heartBeatItem, LogicType.regionBuffItem, LogicType.campDropItem, LogicType.liveItem, LogicType.spawnHelper,
    ];

    /// <summary>
    /// Names, start values, order and who sees them enter the digests and the messages to the mirror: recorded battles part when one changes.
    /// The two digests are of what new objects hold, and of what the mirror is told about their kinds.
    /// </summary>
    [Fact]
    public void Schema_of_all_objects_stays_as_it_is()
    {
        using var battle = new TestBattle();
        var kinds = string.Concat(Kinds.Select(NewObject));

        Assert.Equal("B071A539E422859D6253531BC6B79B18", Common.GetMD5String(kinds));
        Assert.Equal("7DAF255791C4470041D10CE0BE111CDD", Common.GetMD5String(battle.KindsInMirror));
    }

    /// <summary>Read before any rule can change it.</summary>
    static string NewObject(string logicType)
    {
        var content = "";
        Engine.CreateSimObject(logicType, objId =>
        {
            var text = Engine.QueryInfo(SimEngineInfoType.currentFrameObjInfo, objId.ToString());
            content = text[text.IndexOf("attributes", StringComparison.Ordinal)..];
            return false;
        });
        return $"{logicType}\n{content}";
    }
}
