/*
 * Plays a looping mark while somebody's invitation waits and NetSociality lets the mark be shown.
 * It is worked out afresh on enabling, so changes missed while disabled do no harm, and again with
 * each event about inviters.
 */
namespace Skarn.Client;

/// <summary>The way to the friends, which tells when somebody wants to be one.</summary>
public sealed class SocialityControl : Component
{
    public UIComponent mark = null!;

    protected override void OnEnabled()
    {
        var sociality = NetSociality.Instance;
        sociality.onAddInviter += Refresh;
        sociality.onRemoveInviter += Refresh;
        sociality.onConfirmedInviter += Refresh;
        Refresh();
    }

    protected override void OnDisabled()
    {
        if (NetSociality.Instance is not { } sociality) return;
        sociality.onAddInviter -= Refresh;
        sociality.onRemoveInviter -= Refresh;
        sociality.onConfirmedInviter -= Refresh;
    }

    /// <summary>
    /// For events that name a player: who it is does not matter, only whether anybody is waiting.
    /// </summary>
    void Refresh(string uid) => Refresh();

    void Refresh()
    {
        mark.Node.Active = NetSociality.Instance.CanShowSocialityNewMark && NetSociality.Instance.HasInviter();
        if (mark.Node.Active) mark.Play("NewMark", loop: true);
    }
}
