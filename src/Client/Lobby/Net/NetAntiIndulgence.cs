using Skarn.Net;

namespace Skarn.Client;

/// <summary>Where players must say who they are, and children play less, the server lets this client stop them.</summary>
public sealed class NetAntiIndulgence
{
    const byte NoLimit = 0, NotVerified = 1;

    static NetAntiIndulgence() => Application.Ended += static () => Instance = null!;

    public NetAntiIndulgence()
    {
        Instance = this;
        NetManager.Instance.regCustomHandler(ServerCustom.antiIndulgence, OnCustomAntiIndulgence);
    }

    public static NetAntiIndulgence Instance { get; private set; } = null!;

    public byte antiIndulgence => NetManager.Instance.netMainPlayer is { } player ? (byte)player.QueryAttr(PlayerAttr.antiIndulgence) : NoLimit;

    bool OnCustomAntiIndulgence(VarList paras)
    {
        var key = paras.GetString(0);
        if (WindowDatabase.GetWindow<MainWindow>()) ShowIdCardWindow(key);
        else CoroutineHandler.StartStaticCoroutine(WaitMainWindow(key));
        return true;
    }

    Steps WaitMainWindow(string key)
    {
        do
        {
            yield return Wait.Seconds(1);
            if (GameManager.Instance.curState != GameState.Lobby) yield break;
        }
        while (!WindowDatabase.GetWindow<MainWindow>());
        ShowIdCardWindow(key);
    }

    void ShowIdCardWindow(string key)
    {
        if (antiIndulgence == NotVerified) IdCardWindow.Show(_ => Stop(antiIndulgence == NotVerified ? "AntiIndulgenceNoVerify" : key));
        else Stop(key);
    }

    /// <summary>Tells why, and ends the game. Nothing for those who may play.</summary>
    void Stop(string key)
    {
        if (antiIndulgence == NoLimit) return;
        MessageBox.Show(static result =>
        {
            // It also closes when the connection is lost.
            if (result == DialogResult.OK) GameManager.Quit();
        }, TextManager.GetText("Tips"), TextManager.GetText(key));
    }
}
