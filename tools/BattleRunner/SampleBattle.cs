using Skarn.Sim.Tests;

namespace Skarn.BattleRunner;

/// <summary>The battle that is played: bots on a small island.</summary>
public static class SampleBattle
{
    /// <summary>With the input for its whole time.</summary>
    public static BattleData Create(BattleType type, int players, int seed, int seconds = 120)
    {
        var info = Info(type, players, seconds);
        var begin = SampleContent.Begin();
        SampleContent.SetBots(begin, players);
        begin.Seed = seed;
        begin.TotalFrame = seconds * 1000 / info.frameTime;
        var writer = new FrameWriter();
        writer.Add(begin);
        var battle = new BattleData
        {
            uid = $"{type}-{seed}",
            battleType = info.battleType,
            sceneRes = info.resource,
            battleTime = info.battleTime,
            frameTime = info.frameTime,
            groups = (byte)info.groupCount,
            groupPlayers = (byte)(info.playerCount / info.groupCount),
        };
        battle.SetFrames([writer.TakeFrame(), .. Enumerable.Repeat<byte[]>([], begin.TotalFrame)], "");
        return battle;
    }

    /// <summary>Fills the configuration of the battle that begins.</summary>
    public static (ISimSceneInfo Scene, BattleInfo Info) Load(BattleData battle)
    {
        var type = Enum.Parse<BattleType>(battle.battleType);
        SampleContent.Fill(ConfigManage.Instance!);
        SampleContent.AddBotRules(ConfigManage.Instance!, type);
        return (new SimSceneInfo(SampleContent.Terrain()), Info(type, battle.groups * battle.groupPlayers, battle.battleTime));
    }

    static BattleInfo Info(BattleType type, int players, int seconds)
    {
        var info = SampleContent.Info(type);
        SampleContent.SetBots(info, players);
        info.battleTime = seconds;
        return info;
    }
}
