/*
 * Works the replay window for the tests: members click its controls or read its texts, and return
 * without waiting. The caller has to let steps pass until a text changes. Only strings, numbers
 * and truth values go in and out, since callers live in another load context, where the game's own
 * classes are different ones.
 */
using Skarn.Client;
using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Scenarios;

// How the player looks at a battle again when it is over.
public partial class ScriptedPlayer
{
    static PlayBattleWindow Replay => WindowDatabase.GetWindow<PlayBattleWindow>()!;

    /// <summary>
    /// False if the window is missing as well as if it is hidden, so this can be asked at any time.
    /// Members that go through Replay need the window.
    /// </summary>
    public bool HasReplay => WindowDatabase.GetWindow<PlayBattleWindow>() is { IsShow: true };

    public void GoHome() => NetBattleInfo.Instance.Return();

    public void OpenReplay() => WindowDatabase.ShowWindow<PlayBattleWindow>();

    /// <summary>Of the last battle, as the window offers it.</summary>
    public string ReplayUrl => Replay.downloadUrlInput.text;

    public void PressLoad() => Replay.downloadButton.Click();

    public string ReplayInfo => Replay.infoText.text;

    public void PressPlay(string pauseAt)
    {
        // Set even if empty, or the frame of an earlier pause would still stand there.
        Replay.playFrameInput.text = pauseAt;
        Replay.playButton.Click();
    }

    public string PlayCaption => Replay.playButtonText.text;

    public string Frame => Replay.frameText.text;

    /// <summary>What the engine that rests says of itself.</summary>
    public string ChooseInfo(int type)
    {
        Replay.playInfoTypeBox.selectedIndex = type;
        return Replay.playInfoText.text;
    }

    public string CompareResults()
    {
        Replay.showResultButton.Click();
        return Replay.playInfoText.text;
    }

    /// <summary>
    /// Needs an engine: ask HasEngine first where there may be none.
    /// </summary>
    public string ReplayDigests => ISimEngine.Instance!.QueryInfo(SimEngineInfoType.allFrameMd5, "");

    public bool HasEngine => ISimEngine.Instance != null;

    public void PressUpload() => Replay.uploadFrameMd5sButton.Click();

    /// <summary>What a box says, which is closed then.</summary>
    public string TakeMessage()
    {
        if (Skarn.Platform.GameLoop.Current.TopNodes.SelectMany(static top => top.GetAllBelow<MessageBox>()).FirstOrDefault(static box => box.IsShow) is not { } box) return "";
        var text = box.Message1!.text;
        // Left open, the box would be found again and its old text taken for the next answer.
        box.Close();
        return text;
    }

    public void CloseReplay() => Replay.Close();

    /// <summary>
    /// Only sends the request. The other player's answer turns up in the server's log.
    /// </summary>
    public void AskToReplay(string other, string url, int lastFrame) =>
        NetManager.Instance.SendCustom(ClientCustom.GMInput, "player", "ask", other, "playBattle", url, lastFrame);
}
