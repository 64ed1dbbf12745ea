/*
 * Fills the labels and images of one kill notice. KillInfoWindow picks the method that suits the
 * kind of kill, and each writes sprite tags or coloured names into the labels. Every label and
 * image is optional, so one component serves notices with different parts.
 */
namespace Skarn.Client;

/// <summary>The pictures and texts that tell of one kill.</summary>
public sealed class KillInfoVisual : Component
{
    const int MostSelfKills = 5;

    /// <summary>Names of pictures.</summary>
    public enum MultiKillKey { doubleKill = 2, tripleKill, quadraKill, pentaKill, rampage }

    public Image? killerIconImage, killerIconFrameImage, targetIconImage, targetIconFrameImage;
    public Label? text, killerNameText, targetNameText;

    /// <summary>Of the colours that tell who is who.</summary>
    public string colorGroup = "TypeColor";
    public EventList multiKillEvent = new(), rampageEvent = new();

    public Sprite? killerIcon { set => killerIconImage?.sprite = value; }
    public Sprite? targetIcon { set => targetIconImage?.sprite = value; }

    /// <summary>Of the local player in one life.</summary>
    public int killCount
    {
        set
        {
            // The text key stops at 5 while the true count is still passed on: 7 kills use
            // selfKillCount5 with the arguments 5 and 7.
            var step = Math.Min(value, MostSelfKills);
            text?.text = TextManager.GetText($"selfKillCount{step}", step, value);
        }
    }

    Color ColorOf(ObjectType relation) => ColorDatabase.current.GetColor(colorGroup, (int)relation);

    /// <summary>
    /// Tags inside the name are stripped before the colour is added, so that a player's name cannot
    /// restyle the notice.
    /// </summary>
    string Colored(string name, ObjectType relation) => TextManager.GetColorText(TextManager.WithoutTags(name), ColorOf(relation));

    public void SetKillerIconFrame(ObjectType relation) => killerIconFrameImage?.color = ColorOf(relation);
    public void SetTargetIconFrame(ObjectType relation) => targetIconFrameImage?.color = ColorOf(relation);

    public void KillInfoText(string killer, ObjectType killerRelation, string target, ObjectType targetRelation) =>
        text?.text = $"{Colored(killer, killerRelation)}<sprite name=killIcon>{Colored(target, targetRelation)}";

    public void NameAndMultiKill(string killer, ObjectType relation, int count)
    {
        // The enum's values are the kill counts themselves: 3 gives the sprite tripleKill, while 6
        // and all above give rampage. Counts start at 2, as a 1 has no name and would be written
        // as a bare number.
        var isRampage = count > (int)MultiKillKey.pentaKill;
        text?.text = $"<sprite name=\"{(isRampage ? MultiKillKey.rampage : (MultiKillKey)count)}\">";
        killerNameText?.text = Colored(killer, relation);
        // A rampage raises its event whoever made it; smaller series do so only for the local
        // player.
        if (isRampage) rampageEvent.Raise();
        else if (relation == ObjectType.MainPlayer) multiKillEvent.Raise();
    }

    public void GodKill(string killer, ObjectType relation)
    {
        text?.text = "<sprite name=killingSpree>";
        killerNameText?.text = Colored(killer, relation);
    }

    public void EndOffText(string killer, ObjectType killerRelation, string target, ObjectType targetRelation)
    {
        text?.text = "<sprite name=endOff>";
        killerNameText?.text = Colored(killer, killerRelation);
        targetNameText?.text = Colored(target, targetRelation);
    }
}
