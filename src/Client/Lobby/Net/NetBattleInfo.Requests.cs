using System.Text.Json;
using Skarn.Net;

namespace Skarn.Client;

// The server answers the room's requests by changing the player's row.
public sealed partial class NetBattleInfo
{
    static readonly JsonSerializerOptions WithFields = new() { IncludeFields = true };

    /// <summary>Asks for the kinds of battle.</summary>
    public void Query() => NetManager.Instance.Rpc(ClientRpc.queue, OnQueryResult, "query");

    void OnQueryResult(VarList args) => battleItems = JsonSerializer.Deserialize<List<Item>>(args.GetString(0), WithFields);

    public void SendSelectHero(int curRoleIndex)
    {
        if (!NetCustomCountDownManager.HalfSecondsCountDown("SendSelectHero")) return;
        Logger.Debug("NetBattleInfo.SendSelectHero:" + curRoleIndex);
        NetClient.Sender.selectHero(curRoleIndex);
    }

    public void SendSelectSkin(int skinID)
    {
        if (!NetCustomCountDownManager.HalfSecondsCountDown("SendSelectSkin")) return;
        Logger.Debug("NetBattleInfo.SendSelectSkin:" + skinID);
        NetClient.Sender.selectSkin(skinID);
    }

    public void SendReady(bool ready)
    {
        if (!NetCustomCountDownManager.HalfSecondsCountDown("SendReadyFight")) return;
        Logger.Debug("NetBattleInfo.SendReady:" + ready);
        NetClient.Sender.selectReady(ready);
    }

    /// <summary>How far the scene has come, from 0 to 1.</summary>
    public void SendProcess(float process) => NetClient.Sender.loadProgess((int)(process * 100));

    /// <summary>Whether this client is ready to play: its scene is there, and it is not behind.</summary>
    public void SendFinish(bool finish)
    {
        Logger.Debug("NetBattleInfo.SendFinish:" + finish);
        NetClient.Sender.loadFinish(finish);
    }

    /// <summary>Leaves the battle, also before its end. The room then goes, and with it the game returns to the lobby.</summary>
    public void Return() => NetClient.Sender.leaveBattle();

    /// <summary>The same, and then on into another battle of this kind.</summary>
    public void Again()
    {
        GameManager.Instance.queueAgain = true;
        Return();
    }
}
