using Skarn.Net;

namespace Skarn.Client;

// What the server wants the player to know, or to decide.
public sealed partial class NetManager
{
    /// <summary>Milliseconds that an answer of the server took.</summary>
    public event Action<int>? OnPingValueChanged;

    void OnReceiverIdle(object? sender, EventIdleArgs e) => Listeners.Call(OnPingValueChanged, listener => listener(GetPing()));

    static void OnReceiverInfo(object? sender, EventInfoArgs e)
    {
        // Names of others may be among the values.
        var text = Utils.Format(e.content, [.. from value in e.paras ?? [] select value is string words ? TextManager.WithoutTags(words) : value]);
        switch (e.type)
        {
            case NetClient.InfoType.tips:
                PopInfoWindow.ShowInfo(text);
                break;
            case NetClient.InfoType.messageBox:
                Tell("Tips", text);
                break;
        }
    }

    void OnReceiverDialog(object? sender, EventDialogArgs e)
    {
        if (e.dialogType.Equals("messageBox", StringComparison.OrdinalIgnoreCase))
        {
            var (title, text) = (Utils.TransferServerText(e.paras.GetString(0)), Utils.TransferServerText(e.paras.GetString(1)));
            MessageBox.Show(result => Answer((int)result), title, text, (MessageBoxButtons)e.paras.GetInt8(2));
        }
        else if (e.dialogType.Equals("selectHasHero", StringComparison.OrdinalIgnoreCase))
        {
            HeroExpRewardSelectWindow.ShowSelect(e.paras.GetString(0), e.paras.GetInt32(1), Answer);
        }

        void Answer(int result)
        {
            if (e.serial >= 0) netClient.Sender.DialogResult(e.serial, result);
        }
    }

    void OnReceiverError(object? sender, NetClient.NetReceiver.EventErrorArgs e)
    {
        Logger.Error($"NetManager.OnReceiverError, code:{e.errorCode}, msg:{e.message}");
        var text = Utils.TransferServerText(e.message);
        Tell("Error", text);
        if (e.errorCode <= 0) return;
        mEndReason = text;
        ChangeStatus(NetStatus.disconnecting);
        netClient.Disconnect();
    }

    /// <summary>The server has other content than this client.</summary>
    bool OnResVersionError(VarList args)
    {
        Tell("Error", TextManager.GetText("resVersionError_" + args.GetString(3)), () =>
        {
            Disconnect();
            DlcManager.needRestartUpdate = true;
        });
        return true;
    }

    /// <summary>A box with one button. It may also close with the game's state, but what follows does not follow the end of the program.</summary>
    static void Tell(string titleKey, string text, Action? onClosed = null) => MessageBox.Show(_ =>
    {
        if (Application.IsRunning) onClosed?.Invoke();
    }, TextManager.GetText(titleKey), text);
}
