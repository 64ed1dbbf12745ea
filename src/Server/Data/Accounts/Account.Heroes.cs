namespace Skarn.Server;

/// <summary>The player's heroes and their skins.</summary>
public sealed partial class Account
{
    public const string Heroes = "player_hero_rec";

    static Record[] HeroRecords => [new(Heroes, [Number, Number, Number, Number, Number, Number, Number], Stored: true)];

    /// <summary>Whether he has never been in the lobby: whoever enters gets heroes.</summary>
    public bool IsNew => GetRecordRows(Heroes) == 0;

    /// <summary>The hero's row, -1 when the player does not own it.</summary>
    public int FindHero(int hero)
    {
        var row = FindRecordRow(Heroes, (int)PlayerHeroRecColumn.heroId, hero);
        return row >= 0 && GetInt(Heroes, row, PlayerHeroRecColumn.hasHero) > 0 ? row : -1;
    }

    public bool HasSkin(int hero, int skin) =>
        FindHero(hero) is >= 0 and var row && skin is >= 1 and <= 32 && (GetInt(Heroes, row, PlayerHeroRecColumn.skinBit) >> (skin - 1) & 1) > 0;

    /// <summary>A skin has its own bit; the first comes with the hero.</summary>
    public void AddHero(int hero) => AddRow(Heroes, hero, 1, 1, 1, 1, 0, 0);

    public void AddSkin(int hero, int skin)
    {
        if (HasSkin(hero, skin) || FindHero(hero) is not (>= 0 and var row)) return;
        UpdateRecordGrid(Heroes, row, (int)PlayerHeroRecColumn.skinBit, GetInt(Heroes, row, PlayerHeroRecColumn.skinBit) | 1 << (skin - 1));
    }
}
