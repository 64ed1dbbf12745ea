namespace Skarn.Server;

sealed partial class Room
{
    /// <summary>Who hears what a player says in this battle, he among them.</summary>
    public IEnumerable<Player> Listeners(Player speaker, bool onlyGroup)
    {
        var own = GroupOf(Find(speaker));
        return from member in Present where !onlyGroup || GroupOf(member) == own select member.Player;
    }

    int GroupOf(Member member) => _room.GetInt(RoomRec.battle_rec, member.Index, BattleRecColumn.group);
}
