namespace Skarn.Client;

/// <summary>Friends, who wants to be one, strangers and the black list: a page each, which lives while it is shown.</summary>
public sealed class SocialityWindow : Window
{
    const string NewMark = "NewMark";

    public PageContainer pageContainer = null!;
    /// <summary>On the tab of the invitations.</summary>
    public UIComponent newMark = null!;
    public SocialityData.PlayerStateInfo[] stateInfos = [];

    protected override void OnInit()
    {
        NetSociality.Instance.onAddInviter += RefreshNewMark;
        NetSociality.Instance.onRemoveInviter += RefreshNewMark;
    }

    protected override void OnShut()
    {
        NetSociality.Instance?.onAddInviter -= RefreshNewMark;
        NetSociality.Instance?.onRemoveInviter -= RefreshNewMark;
    }

    protected override void OnShow()
    {
        pageContainer.currentPageIndex = 0;
        RefreshNewMark("");
    }

    void RefreshNewMark(string uid)
    {
        newMark.Node.Active = NetSociality.Instance.HasInviter();
        if (newMark.Node.Active) newMark.Play(NewMark, loop: true);
    }
}
