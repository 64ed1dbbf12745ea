namespace Skarn.Server;

/// <summary>The guides that the player has been through.</summary>
public sealed partial class Account
{
    public const string Guides = "player_guide_rec";

    static Record[] GuideRecords => [new(Guides, [Text], Stored: true)];
}
