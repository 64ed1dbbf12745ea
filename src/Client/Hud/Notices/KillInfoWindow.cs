/*
 * Sorts kill notices into three lanes: the local player's own count, plain kills, and special ones
 * such as multikills. Each Add method queues its data together with the static method that later
 * fills the lane's item node through a KillInfoVisual.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Who has beaten whom, in three lanes.</summary>
public sealed class KillInfoWindow : Window
{
    public PopItemControl? m_selfKillCount, m_killInfoCount, m_multiKillInfoCount;

    protected override void OnClose()
    {
        m_selfKillCount?.Clear();
        m_killInfoCount?.Clear();
        m_multiKillInfoCount?.Clear();
    }

    /// <summary>
    /// The lane hands its data back as a plain object, so each record type must stay paired with
    /// the Show method that casts to it.
    /// </summary>
    public void AddSelfKill(SelfKillData data) => m_selfKillCount?.AddItem(data, ShowSelfKill);
    public void AddKillInfo(KillInfoData data) => m_killInfoCount?.AddItem(data, ShowKill);
    public void AddMultiKill(KillMiddleData data) => m_multiKillInfoCount?.AddItem(data, ShowMiddle);

    // The timelines of the items play whenever these are switched on.

    static bool ShowSelfKill(Node item, object data)
    {
        item.Get<KillInfoVisual>()?.killCount = ((SelfKillData)data).count;
        return true;
    }

    static bool ShowKill(Node item, object data)
    {
        var kill = (KillInfoData)data;
        // With either name empty the item's text is left as it was.
        if (kill.killerName != "" && kill.targetName != "")
            item.Get<KillInfoVisual>()?.KillInfoText(kill.killerName, kill.killerPelationship, kill.targetName, kill.targetPelationship);
        return true;
    }

    static bool ShowMiddle(Node item, object data)
    {
        var kill = (KillMiddleData)data;
        // When the item has no visual for this type, nothing is shown and no sound is played.
        if (item.Get<MiddleKillList>()?.GetKillInfoVisual(kill.type) is not { } visual) return true;
        visual.killerIcon = kill.killerHeroIcon;
        visual.SetKillerIconFrame(kill.killerPelationship);
        switch (kill.type)
        {
            case KillNoticeType.multikill:
                visual.NameAndMultiKill(kill.killerName, kill.killerPelationship, kill.count);
                break;
            case KillNoticeType.god:
                visual.GodKill(kill.killerName, kill.killerPelationship);
                break;
            case KillNoticeType.endOff:
                // Only this kind fills in the target.
                visual.targetIcon = kill.targetHeroIcon;
                visual.SetTargetIconFrame(kill.targetPelationship);
                visual.EndOffText(kill.killerName, kill.killerPelationship, kill.targetName, kill.targetPelationship);
                break;
        }
        // Comes after the texts and pictures are set, because switching the visual on starts its
        // timeline.
        visual.Node.Active = true;
        UIAudioManager.current.Play(kill.killerPelationship == ObjectType.MainPlayer ? "streak" : "cheer");
        return true;
    }
}
