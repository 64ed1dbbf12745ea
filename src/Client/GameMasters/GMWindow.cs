using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>What the buttons of game masters do. They call it by name.</summary>
public sealed class GMWindow : Component
{
    /// <summary>Ends the battle for all who fight in it. Where that cannot be, the connection is lost for a moment, to see how the game bears it.</summary>
    public void EndGame()
    {
        if (NetBattleInfo.Instance.battleRoomInfo is not { } room) return;
        if (NetBattleInfo.Instance.battleState == BattleState.running && ISimEngine.Instance is { } engine && engine.frame * room.frameTime / 1000 > room.minTime)
            NetBattleManager.Instance.AddGMCommand(new(GMCommandType.finishBattle));
        else
            NetManager.Instance.TestError();
    }

    /// <summary>Into the folder of the game's data.</summary>
    public void ExportPerformance()
    {
        Performance.SaveToFile(Path.Combine(AppFolders.Data, "performace.txt"), out _);
        MenoryAllocInfo.SaveToFile(Path.Combine(AppFolders.Data, "memoryAlloc.txt"), out _);
    }

    public void PlayBattleShow() => WindowDatabase.ShowWindow<PlayBattleWindow>();

    public void TestCompleteAllTrains() => TrainManager.current?.SetAllTrainsComplete();

    public void TestClearAllTrainsRecord() => NetTrainInfo.Instance.ClearAllTrainsRecord();
}
