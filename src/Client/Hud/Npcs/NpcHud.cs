using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Health over an NPC.</summary>
public sealed class NpcHud : Component
{
    public HpBar? hpBar;

    /// <summary>Makes it faint behind the names of players.</summary>
    public Fade? fade;

    public void Refresh(int hp, int maxHp)
    {
        if (hpBar) (hpBar.maxHp, hpBar.hp) = (maxHp, hp);
    }

    public void SetColorByCamp(ClientObject npc) =>
        hpBar?.SetHpColor(GetObjectColor(ObjectTypeManager.GetObjectType(npc), GameManager.Instance.matchType, (int)npc.QueryAttr(Attr.camp)));

    /// <summary>The one by which players tell who is who: of the camp where there are camps, else of the relation.</summary>
    public static Color GetObjectColor(ObjectType type, BattleType matchType, int camp) => matchType switch
    {
        BattleType.VantriDouble => ColorDatabase.current.GetColor("BattleCamp", camp),
        BattleType.VantriCamp => ColorDatabase.current.GetColor("CampColor3", camp),
        _ => ColorDatabase.current.GetColor("BattleObject", (int)type),
    };
}
