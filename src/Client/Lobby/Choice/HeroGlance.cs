/*
 * Fills the texts and three bars for one hero. The bars are relative: each places his value among
 * those of the open heroes, so a change to one hero in the table can move the bars of others.
 */
namespace Skarn.Client;

/// <summary>A hero in a few words, and how he compares with the others.</summary>
[FindsControls]
public sealed class HeroGlance : Component
{
    /// <summary>What the bar of the weakest shows.</summary>
    const float Least = 0.2f;

    public Label heroName = null!, kind = null!, description = null!;
    public Slider power = null!, speed = null!, tough = null!;

    public void Show(int roleIndex, int skinIndex)
    {
        // A hero missing from the table leaves the display as it was.
        if (RoleConfigDatabase.GetRole(roleIndex) is not { } role) return;
        Node.Active = true;
        heroName.text = RoleNameDatabase.GetRoleSkinName(roleIndex, skinIndex);
        kind.text = TextManager.GetText(role.roleType);
        description.text = TextManager.GetText(role.description);
        power.value = Compare(role, static role => role.GetLevelAttack(0));
        speed.value = Compare(role, static role => role.GetLevelSpeed(0));
        tough.value = Compare(role, static role => role.GetLevelMaxHp(0));
    }

    static float Compare(RoleConfig role, Func<RoleConfig, int> value)
    {
        // The hero himself is appended, so one who is not open still lies within the range, and
        // Min and Max cannot meet an empty list.
        var all = RoleConfigDatabase.roles.Where(static role => role.isOpen).Select(value).Append(value(role)).ToList();
        var (least, most) = (all.Min(), all.Max());
        // With extremes of 100 and 300, a value of 150 lies a quarter of the way up and gives 0.2
        // + 0.8 * 0.25 = 0.4. If all are equal the bar is full, which avoids dividing zero by
        // zero.
        return least == most ? 1 : float.Lerp(Least, 1, (value(role) - least) / (float)(most - least));
    }
}
