using Skarn.Net;

namespace Skarn.Client;

/// <summary>Asks new players for a name as soon as they are in the lobby, and knows what another one costs.</summary>
public sealed class ChangeNameManager : Component
{
    static ChangeNameManager()
    {
        Forget();
        Application.Ended += Forget;
    }

    public static ChangeNameManager? current { get; private set; }

    /// <summary>When the price was last asked for, in game time.</summary>
    public static double sendTime { get; private set; }
    public static bool m_isQueryOver { get; private set; }
    public static CapitalType ReNameType { get; private set; }
    public static int ReNameValue { get; private set; }

    static void Forget() => (current, sendTime, m_isQueryOver, ReNameType, ReNameValue) = (null, double.MinValue, true, CapitalType.gold, 100);

    protected override void OnCreated()
    {
        current = this;
        NetManager.Instance.regCustomHandler(ServerCustom.onQueryRenameInfo, OnQueryRenameInfo);
        if (NetManager.Instance.netMainPlayer is not { } player || (string)player.QueryAttr(PlayerAttr.name) == "") StartRoutine(AskNewPlayer());
    }

    Steps AskNewPlayer()
    {
        // His welcome gift would cover the window, and what he types.
        yield return Wait.Until(static () => !ReceiveShowWindow.isBusy);
        ShowWindow();
    }

    protected override void OnDestroyed()
    {
        if (!Application.IsRunning) return;
        NetManager.Instance.unregCustomHandler(ServerCustom.onQueryRenameInfo, OnQueryRenameInfo);
        WindowDatabase.CloseWindow<ChangeNameWindow>();
    }

    public void ShowWindow() => WindowDatabase.ShowWindow<ChangeNameWindow>();

    public void SendQueryRenameInfo()
    {
        m_isQueryOver = false;
        NetManager.Instance.SendCustom(ClientCustom.queryRenameInfo);
        sendTime = Time.Now;
    }

    static bool OnQueryRenameInfo(VarList values)
    {
        (ReNameType, ReNameValue, m_isQueryOver) = ((CapitalType)values.GetInt32(0), values.GetInt32(1), true);
        return true;
    }
}
