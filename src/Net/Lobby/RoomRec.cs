namespace Skarn.Net;

/// <summary>Names of the records of a battle's room.</summary>
public static class RoomRec
{
    public const string battle_rec = "battle_rec";                  // BattleRecColumn, a row for each player
    public const string battle_ai_rec = "battle_ai_rec";            // BattleRecColumn, a row for each computer player
    public const string battle_praise_rec = "battle_praise_rec";    // PraiseRecColumn
}
