/*
 * Handles team invitations in both directions. Outgoing ones are marked as waiting in
 * inviteWaitInfoList until an answer, an ignore or a change of the player's state reaches
 * EndWaiting. Incoming ones queue up in inviteList; ShowInvite offers the first that has not run
 * out, and Answer replies, removes it and moves on to the next.
 */
using Skarn.Net;

namespace Skarn.Client;

// Who is invited into the team, and into which teams the player is invited.
public sealed partial class NetTeamInfo
{
    /// <summary>By uid: whether that player still has to answer.</summary>
    readonly Dictionary<string, bool> inviteWaitInfoList = [];

    /// <summary>In the order of their arrival. The first one is shown.</summary>
    readonly List<InviteItem> inviteList = [];

    /// <summary>An invitation by somebody else.</summary>
    sealed record InviteItem(string battleType, string uid, string name, int icon, int level, int timeOut, double recvTime);

    public void TeamInvite(string other_uid)
    {
        // Leaves before the mark is set, so that nobody is waited for whose invitation was not
        // sent.
        if (!NetCustomCountDownManager.HalfSecondsCountDown("TeamInvite")) return;
        Send("invite", other_uid);
        inviteWaitInfoList[other_uid] = true;
    }

    public void ResponseInvite(string srcUid, string battleType, DialogResult result)
    {
        if (NetCustomCountDownManager.HalfSecondsCountDown("ResponseInvite")) SendResponse(srcUid, battleType, result);
    }

    /// <summary>
    /// Has no countdown, so that Answer can refuse many invitations in one loop; through
    /// ResponseInvite those after the first would come too fast.
    /// </summary>
    static void SendResponse(string srcUid, string battleType, DialogResult result) => Send("response", srcUid, battleType, (int)result);

    public bool QueryIsWaitInvite(string uid) => inviteWaitInfoList.GetValueOrDefault(uid);

    bool OnTeamInvite(VarList args)
    {
        var uid = args.GetString(1);
        // Keeps one invitation for each sender: a newer one replaces the older and goes to the
        // end.
        inviteList.RemoveAll(invite => invite.uid == uid);
        inviteList.Add(new(args.GetString(0), uid, args.GetString(2), args.GetInt32(3), args.GetInt32(4), args.GetInt32(5), Time.Now));
        ShowInvite();
        return true;
    }

    void ShowInvite()
    {
        while (inviteList.Count > 0)
        {
            var invite = inviteList[0];
            // With a timeOut of 30 and 12.5 seconds gone, the window gets 30 - 12 = 18. At 31
            // seconds the invitation is declined and the next one is looked at.
            var elapsed = Time.Now - invite.recvTime;
            if (elapsed <= invite.timeOut)
            {
                WindowDatabase.ShowWindow<TeamInviteWindow>(window => window.ShowInvite(
                    invite.battleType, invite.uid, invite.name, invite.icon, invite.level, invite.timeOut - (int)elapsed, (result, _) => Answer(invite, result)));
                return;
            }
            ResponseInvite(invite.uid, invite.battleType, DialogResult.No);
            inviteList.RemoveAt(0);
        }
    }

    void Answer(InviteItem invite, DialogResult result)
    {
        ResponseInvite(invite.uid, invite.battleType, result);
        // Must come before ShowInvite, which would otherwise offer the same invitation again.
        inviteList.Remove(invite);
        if (result == DialogResult.Ignore)
        {
            // Those that wait already are no more wanted than later ones.
            foreach (var waiting in inviteList) SendResponse(waiting.uid, waiting.battleType, result);
            inviteList.Clear();
        }
        ShowInvite();
    }

    bool OnResponseInvite(VarList args)
    {
        EndWaiting(args.GetString(0), args.GetBoolean(1));
        return true;
    }

    bool OnIgnoreInvite(VarList args)
    {
        PopInfoWindow.ShowInfo(TextManager.GetText("beIgnoreInvite", TextManager.WithoutTags(args.GetString(0))));
        EndWaiting(args.GetString(1), accepted: false);
        return true;
    }

    /// <summary>Who goes away, or does something else, will not come any more.</summary>
    void OnPlayerInfoChanged(NetAttentionPlayerInfo.Item info)
    {
        // Applies to players with a row in sociality_rec; for others a change of state does not
        // end the waiting.
        if (info.state != PlayerState.online && inviteWaitInfoList.ContainsKey(info.uid) && NetSociality.Instance.GetItem(info.uid) != null) EndWaiting(info.uid, accepted: false);
    }

    void EndWaiting(string uid, bool accepted)
    {
        // Cleared before the event, so that a listener who calls QueryIsWaitInvite already gets
        // false.
        inviteWaitInfoList[uid] = false;
        OnPlayerResponseInvite?.Invoke(uid, accepted);
    }
}
