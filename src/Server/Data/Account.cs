/*
 * Holds one player's attributes and records, and the digest by which a login token is checked.
 * What is marked Stored in the class table is what AccountState copies, writes as JSON and reads
 * back; the rest starts from its default with each new object. Heroes and skins share one record,
 * a row per hero with its skins as bits, so questions about skins go through FindHero first.
 * Battles add their outcome to a history of limited length.
 */
using System.Security.Cryptography;
using System.Text;

namespace Skarn.Server;

/// <summary>All that a player has and is.</summary>
public sealed class Account(string uid, byte[] tokenDigest) : ServerObject(uid, Player)
{
    /// <summary>
    /// These texts are also the keys of the stored JSON. AccountState.Read skips a name that it
    /// does not know, so after a renaming the old value is no longer read.
    /// </summary>
    public const string Name = "name", Icon = "iconIndex", Level = "level", RankLevel = "rankLevel", Title = "displayTitle", Right = "accType";
    public const string QueueState = "queueState", QueueStartTime = "queueStartTime";
    public const string Heroes = "player_hero_rec", Guides = "player_guide_rec", History = "battle_history_rec";

    const int LongestHistory = 30;

    /// <summary>
    /// The type of a default decides how a stored value is read: 0L takes 64 bits, 0 only 32. A new
    /// attribute gets its default in old accounts, but a new column makes their stored rows too
    /// short, and reading them throws.
    /// </summary>
    public static readonly Class Player = new("player",
    [
        new(Name,              "",              Stored: true),
        new("signature",       "",              Stored: true),
        new(Icon,              1,               Stored: true),
        new(Level,             1,               Stored: true),
        new("exp",             0,               Stored: true),
        new("upgradeExp",      100,             Stored: true),
        new("remainTalentPoint", 0,             Stored: true),
        new("rankSeason",      1,               Stored: true),
        new(RankLevel,         0,               Stored: true),
        new("rankScore",       0,               Stored: true),
        new(Title,             0,               Stored: true),
        new("capital0",        0L,              Stored: true),      // gold
        new("capital1",        0L,              Stored: true),
        new("capital3",        0L,              Stored: true),
        new("capital4",        0L,              Stored: true),
        new("capital7",        1L,              Stored: true),      // The first change of name is free.
        new("capital9",        0L,              Stored: true),
        new(Right,             0,               Stored: true),      // From 1 on the player is a game master.
        new(QueueState,        (byte)Net.QueueState.none),
        new(QueueStartTime,    0L),
    ],
    [
        new(Heroes,  [Number, Number, Number, Number, Number, Number, Number], Stored: true),
        new(Guides,  [Text], Stored: true),
        new(History, [VarType.Double, Text, VarType.Int8, Text, Number, Number, Number, Flag, Number, Number, Number], Stored: true),
    ]);

    /// <summary>What is kept of the token. Tokens are long random texts, unlike passwords, so one round is enough.</summary>
    public byte[] TokenDigest { get; } = tokenDigest;

    public static byte[] Digest(string token) => SHA256.HashData(Encoding.UTF8.GetBytes(token));

    public bool Accepts(string token) => CryptographicOperations.FixedTimeEquals(TokenDigest, Digest(token));

    public bool IsGameMaster => GetInt(Right) > 0;

    /// <summary>The hero's row, -1 when the player does not own it.</summary>
    public int FindHero(int hero)
    {
        var row = FindRecordRow(Heroes, (int)PlayerHeroRecColumn.heroId, hero);
        // A row alone is not enough: with hasHero at 0 the hero counts as not owned.
        return row >= 0 && GetInt(Heroes, row, PlayerHeroRecColumn.hasHero) > 0 ? row : -1;
    }

    /// <summary>
    /// Skin 1 is bit 0 and skin 32 the sign bit, so skinBit 5 means skins 1 and 3.
    /// </summary>
    public bool HasSkin(int hero, int skin) =>
        FindHero(hero) is >= 0 and var row && skin is >= 1 and <= 32 && (GetInt(Heroes, row, PlayerHeroRecColumn.skinBit) >> (skin - 1) & 1) > 0;

    /// <summary>A skin has its own bit; the first comes with the hero.</summary>
    public void AddHero(int hero) => AddRow(Heroes, hero, 1, 1, 1, 1, 0, 0);

    public void AddSkin(int hero, int skin)
    {
        if (HasSkin(hero, skin) || FindHero(hero) is not (>= 0 and var row)) return;
        // The shift binds tighter than the or: skin 3 adds 4, which turns 1 into 5.
        UpdateRecordGrid(Heroes, row, (int)PlayerHeroRecColumn.skinBit, GetInt(Heroes, row, PlayerHeroRecColumn.skinBit) | 1 << (skin - 1));
    }

    public void AddHistory(DateTime time, string battleUid, string battleType, BattleResult.Item result, bool isMvp)
    {
        // At 30 rows the first goes before another comes, so the list does not grow further.
        if (GetRecordRows(History) == LongestHistory) RemoveRecordRow(History, 0);
        // The values must keep the order and types of the History columns, hence the double for
        // the time and the cast to byte.
        AddRow(History, time.ToOADate(), battleUid, (byte)0, battleType, result.hero, result.skin, result.rank, isMvp, result.score, result.kill, result.death);
    }
}
