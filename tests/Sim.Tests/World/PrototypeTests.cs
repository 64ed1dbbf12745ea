namespace Skarn.Sim.Tests;

public sealed class PrototypeTests
{
    static readonly string[] Kinds =
    [
        LogicType.scene, LogicType.player, LogicType.bullet, LogicType.bufferItem, LogicType.reGenerateItem, LogicType.skillItem, LogicType.obstacleItem,
        LogicType.heartBeatItem, LogicType.regionBuffItem, LogicType.campDropItem, LogicType.liveItem, LogicType.spawnHelper,
    ];

    [Fact]
    public void X()
    {
        using var battle = new TestBattle();
        foreach (var k in Kinds)
        {
            var o = Engine.CreateSimObject(k, 0, 0, 0, 0, SimCollideFactory.get(SimCollideType.sphere), true);
            File.WriteAllText("/tmp/rules/dump-" + k, Engine.QueryInfo(SimEngineInfoType.currentFrameObjInfo, o.ToString()));
        }
    }
}
