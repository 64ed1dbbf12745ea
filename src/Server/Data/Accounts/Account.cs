using System.Security.Cryptography;
using System.Text;

namespace Skarn.Server;

/// <summary>All that a player has and is. Each area of the game has a file with its attributes and records, and with what is done to them.</summary>
public sealed partial class Account(string uid, byte[] tokenDigest) : ServerObject(uid, Player)
{
    public static readonly Class Player = new(ObjectClass.player,
        [
            .. ProfileAttributes, .. BagAttributes, .. StoreAttributes, .. QueueAttributes, .. AgeAttributes, .. JewelAttributes, .. SocialityAttributes,
            .. TeamAttributes, .. AchievementAttributes, .. RankAttributes, .. AdventureAttributes, .. TaskAttributes, .. GiftAttributes, .. LetterAttributes,
        ],
        [
            .. BagRecords, .. StoreRecords, .. HeroRecords, .. TalentRecords, .. BattleRecords, .. GuideRecords, .. JewelRecords, .. SocialityRecords,
            .. TeamRecords, .. ChatRecords, .. AchievementRecords, .. RankRecords, .. GiftRecords, .. QuestionnaireRecords,
            .. LetterRecords, .. AdventureRecords, .. TaskRecords,
        ]);

    /// <summary>What is kept of the token that whoever came first with the account's name had. Empty for accounts with a <see cref="Login"/>.</summary>
    public byte[] TokenDigest { get; } = tokenDigest;

    /// <summary>Until the new player's first entry.</summary>
    public bool IsFirstEntry { get; set; }

    public static byte[] Digest(string token) => SHA256.HashData(Encoding.UTF8.GetBytes(token));
}
