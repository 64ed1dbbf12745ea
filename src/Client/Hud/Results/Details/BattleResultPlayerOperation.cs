using Skarn.Net;

namespace Skarn.Client;

/// <summary>What the player does about others after a battle. Nobody is asked or reported twice in a run.</summary>
public static class BattleResultPlayerOperation
{
    public enum Type { AddFriend, Report, Count }

    static readonly HashSet<string> reportPlayers = [], addFriendPlayers = [];

    /// <summary>Why the player wanted to report others, where it has not arrived.</summary>
    static readonly Dictionary<string, string> m_unsent = [];

    static BattleResultPlayerOperation() => Application.Ended += static () =>
    {
        curType = Type.AddFriend;
        reportPlayers.Clear();
        addFriendPlayers.Clear();
        m_unsent.Clear();
    };

    public static Type curType { get; set; }

    public static bool CanAddFriend(string uid) => !addFriendPlayers.Contains(uid) && !NetSociality.Instance.IsFriend(uid);

    public static bool CanReport(string uid) => !reportPlayers.Contains(uid);

    /// <summary>The callback hears whether the player went through with it.</summary>
    public static void Do(string uid, string name, Action<bool> done)
    {
        switch (curType)
        {
            case Type.AddFriend:
                NetSociality.Instance.AddFriend(uid);
                addFriendPlayers.Add(uid);
                done(true);
                break;
            case Type.Report when CanReport(uid) && NetManager.Instance.netClient.Receiver.GetGameObjByClassType(ObjectClass.room) is { uid: var battle }:
                ReportWindow.Ask(name, (isConfirmed, reason) =>
                {
                    if (isConfirmed) Report(uid, battle, reason, done);
                    done(isConfirmed);
                }, m_unsent.GetValueOrDefault(uid, ""));
                break;
        }
    }

    static void Report(string uid, string battle, string reason, Action<bool> done)
    {
        reportPlayers.Add(uid);
        WebGameApiManager.Instance.Report(answer =>
        {
            if (answer.res == 0)
            {
                PopInfoWindow.ShowInfo(TextManager.GetText("ReportSucceed"));
                return;
            }
            // Nobody has heard it: the player may try again.
            reportPlayers.Remove(uid);
            m_unsent[uid] = reason;
            PopInfoWindow.Tell(TextManager.GetText(answer.msg));
            done(true);
        }, NetManager.Instance.ServerId, NetManager.Instance.AccUid, uid, battle, reason);
    }
}
