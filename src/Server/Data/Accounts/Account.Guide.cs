namespace Skarn.Server;

/// <summary>The guides that the player has been through.</summary>
public sealed partial class Account
{
    static Record[] GuideRecords => [new(PlayerRec.player_guide_rec, [Text], Stored: true)];
}
