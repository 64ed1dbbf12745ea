using Skarn.Net;

namespace Skarn.Client;

/// <summary>The way to the jewels, which tells when something new waits there. Who has just been let in looks around without being told.</summary>
public sealed class JewelControl : Component
{
    readonly PlayerWatch m_Level;

    public UIComponent mark = null!;

    public JewelControl() => m_Level = new(_ => Refresh(NetJewelInfo.JewelMark.all), PlayerAttr.level);

    protected override void OnEnabled()
    {
        NetJewelInfo.Instance.OnJewelMarkRefresh += Refresh;
        m_Level.Begin();
    }

    protected override void OnDisabled()
    {
        NetJewelInfo.Instance?.OnJewelMarkRefresh -= Refresh;
        m_Level.End();
    }

    void Refresh(NetJewelInfo.JewelMark reason)
    {
        mark.Node.Active = NetManager.Instance.netMainPlayer is { } player && (int)player.QueryAttr(PlayerAttr.level) > MainWindowData.kJewelEnableLevel
            && NetJewelInfo.Instance.GetShowMark(NetJewelInfo.JewelMark.all);
        if (mark.Node.Active) mark.Play("NewMark", loop: true);
    }
}
