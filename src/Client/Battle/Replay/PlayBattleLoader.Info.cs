/*
 * Describes the loaded battle as text and sends what the engine recorded of its replay to the web
 * service. GetInfo reads only the stored data, so it answers in any state. GetPlayFrameInfo and
 * the uploads also ask the engine, through Query, and so they first check that a battle is loaded,
 * then that IsEngineRunning is false. Refusals come back as text to show, not as exceptions.
 */
using System.Text;
using Skarn.Sim;

namespace Skarn.Client;

// What there is to say about the battle and its frames. The engine answers only while it rests.
public sealed partial class PlayBattleLoader
{
    const string NoBattle = "没有战场数据";

    /// <summary>One that still begins knows nothing of itself yet.</summary>
    public bool IsEngineRunning => ISimEngine.Instance?.GetThreadState() switch
    {
        SimEngineThreadState.running => true,
        SimEngineThreadState.none => mStartCoroutine is { IsDone: false } || mPlayState is PlayState.play or PlayState.pause,
        _ => false,
    };

    public string GetInfo()
    {
        if (battleData is not { } data) return "";
        var info = new StringBuilder()
            .Append($"战场类型:{data.battleType}\n")
            .Append($"战场最大时长:{data.battleTime}\n")
            .Append($"帧间隔:{data.frameTime}\n")
            .Append($"分组数量:{data.groups}\n")
            .Append($"是否可以提前离场:{data.canLeaveEarly}\n")
            .Append($"每组玩家数量:{data.groupPlayers}\n")
            .Append($"实际播放帧数:{data.frames.Count}\n")
            .Append($"玩家数量:{data.players.Count}\n");
        foreach (var player in data.players) info.Append($"\t{player.uid},{player.name},{player.hero},{player.skin}\n");
        return info.ToString();
    }

    public string GetPlayFrameInfo()
    {
        if (battleData == null) return NoBattle;
        if (IsEngineRunning) return "SimEngine运行中，不能获取帧数据";
        return $"当前帧:{mEngine?.frame}\n已播放帧的md5码数据:\n{Query(SimEngineInfoType.allFrameMd5)}\n当前帧数据:\n{Query(SimEngineInfoType.currentFrameAllInfo)}";
    }

    /// <summary>
    /// Empty when the loader has no engine or another has taken its place, so figures of somebody
    /// else's battle are never passed off as this one's. Upload treats the empty text as nothing to
    /// send.
    /// </summary>
    string Query(SimEngineInfoType type) => OwnsEngine ? mEngine!.QueryInfo(type, "") : "";

    public void UploadFrameMd5s(Action<bool, string> onResult) =>
        Upload(onResult, "frameMd5s", SimEngineInfoType.allFrameMd5, "SimEngine运行中，不能获取帧md5码数据");

    public void UploadFrameInfo(Action<bool, string> onResult) =>
        Upload(onResult, "frameInfo", SimEngineInfoType.currentFrameAllInfo, "SimEngine运行中，不能获取帧信息数据");

    /// <summary>
    /// Calls onResult at once when it refuses, otherwise only when the service answers, where res 0
    /// means success. IsEngineRunning must be asked before Query, which does not look at the
    /// engine's thread itself.
    /// </summary>
    void Upload(Action<bool, string> onResult, string type, SimEngineInfoType what, string refusal)
    {
        if (battleData is not { } data)
        {
            onResult(false, NoBattle);
        }
        else if (IsEngineRunning)
        {
            onResult(false, refusal);
        }
        else if (Query(what) is not "" and var content)
        {
            var net = NetManager.Instance;
            WebGameApiManager.Instance.UploadBattlePlayInfo(answer => onResult(answer.res == 0, answer.msg ?? ""), net.ServerId, net.AccUid, data.uid, type, content);
        }
        else
        {
            onResult(false, "没有帧MD5数据");
        }
    }
}
