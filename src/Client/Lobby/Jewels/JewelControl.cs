namespace Skarn.Client;

/// <summary>The way to the jewels, which tells when something new waits there.</summary>
public sealed class JewelControl : Component
{
    public UIComponent mark = null!;

    protected override void OnEnabled()
    {
        NetJewelInfo.Instance.OnJewelMarkRefresh += Refresh;
        Refresh(NetJewelInfo.JewelMark.all);
    }

    protected override void OnDisabled() => NetJewelInfo.Instance?.OnJewelMarkRefresh -= Refresh;

    void Refresh(NetJewelInfo.JewelMark reason)
    {
        mark.Node.Active = NetJewelInfo.Instance.GetShowMark(NetJewelInfo.JewelMark.all);
        if (mark.Node.Active) mark.Play("NewMark", loop: true);
    }
}
