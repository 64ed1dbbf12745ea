/*
 * Sends the server what players want changed about their account, looks, talents and rewards.
 * Methods guarded by NetCustomCountDownManager drop a call that comes too soon, and of these just
 * SendQuestionnaire tells its caller. ChangeIcon and SendDisplayTitle first compare the wish with
 * the player's attributes and the databases, and show a popup instead of sending when it cannot be
 * met.
 */
using Skarn.Net;

namespace Skarn.Client;

// What players change of themselves. The answer is a change of the player's object.
public sealed partial class NetManager
{
    public void Rename(string oldName, string newName)
    {
        if (NetCustomCountDownManager.SecondsCountDown("SendbyNode")) SendCustom(ClientCustom.account, "rename", oldName, newName);
    }

    public void ChangeSignature(string text)
    {
        if (NetCustomCountDownManager.SecondsCountDown("ChangeSignature")) SendCustom(ClientCustom.account, "signature", text);
    }

    /// <summary>The callback is called once the wish is sent, and never for a portrait that the player cannot wear.</summary>
    public void ChangeIcon(int iconIndex, Action? callback)
    {
        // Without the player's object there is nothing to compare with, so the call ends here with
        // neither popup nor callback.
        if (!NetCustomCountDownManager.SecondsCountDown("ChangeIcon") || netMainPlayer is not { } player) return;
        // The first match wins and is the text key for the popup. Whether the portrait exists is
        // asked before whether it is obtained, so that an unknown index gets its own text.
        var problem = (int)player.QueryAttr(PlayerAttr.iconIndex) == iconIndex ? "iconAlreadySet"
            : !PlayerIconDatabase.HasIcon(iconIndex) ? "iconNotExistent"
            : !PlayerIconDatabase.IsObtained(iconIndex) ? "iconNotObtained"
            : null;
        if (problem != null)
        {
            PopInfoWindow.ShowInfo(TextManager.GetText(problem));
            return;
        }
        SendCustom(ClientCustom.icon, "setPlayerIcon", iconIndex);
        callback?.Invoke();
    }

    /// <summary>0 takes the title off.</summary>
    public void SendDisplayTitle(int titleId)
    {
        if (!NetCustomCountDownManager.SecondsCountDown("SendDisplayTitle") || netMainPlayer is not { } player) return;
        // 0 skips the database tests, as it names no title. With title 7 on, 0 is sent; with 0
        // already set, it gives titleAlreadySet.
        var problem = (int)player.QueryAttr(PlayerAttr.displayTitle) == titleId ? "titleAlreadySet"
            : titleId == 0 ? null
            : !TitleDatabase.HasTitle(titleId) ? "titleNotExistent"
            : !TitleDatabase.IsObtained(titleId) ? "titleNotObtained"
            : null;
        if (problem != null) PopInfoWindow.ShowInfo(TextManager.GetText(problem));
        else SendCustom(ClientCustom.title, "setPlayerTitle", titleId);
    }

    /// <summary>Asks for the reward of an achievement.</summary>
    public void SendAchievement(int achievementId) => SendCustom(ClientCustom.achievement, achievementId);

    public void SendUpgradeTalent(int talentId)
    {
        if (NetCustomCountDownManager.HalfSecondsCountDown("SendUpgradeTalent")) SendCustom(ClientCustom.upgradePlayerTalent, talentId);
    }

    /// <summary>Takes all talents back.</summary>
    public void SendTalentWash()
    {
        if (NetCustomCountDownManager.SecondsCountDown("SendTalentWash")) SendCustom(ClientCustom.clearTalent);
    }

    /// <summary>False when another answer has just been sent.</summary>
    public bool SendQuestionnaire(int questionId, int answerIndex, string answerText)
    {
        if (!NetCustomCountDownManager.SecondsCountDown("SendQuestionnaire")) return false;
        SendCustom(ClientCustom.Questionnaire, questionId, answerIndex, answerText);
        // Tells that the answer was handed over for sending, not that the server has accepted it.
        return true;
    }

    /// <summary>
    /// Has no guard, so each call sends a request.
    /// </summary>
    public void SendGetDayBigAward() => SendCustom(ClientCustom.getDayBigAward);

    public void SendBeInvitedCode(string inviterUid)
    {
        if (NetCustomCountDownManager.SecondsCountDown("SendBeInvitedCode")) SendCustom(ClientCustom.inviteAward, inviterUid);
    }
}
