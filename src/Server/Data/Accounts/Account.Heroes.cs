namespace Skarn.Server;

/// <summary>The player's heroes and their skins.</summary>
public sealed partial class Account
{
    static Record[] HeroRecords => [new(PlayerRec.player_hero_rec, [Number, Number, Number, Number, Number, Number, Number], Stored: true)];

    /// <summary>Whether he has never been in the lobby: whoever enters gets heroes.</summary>
    public bool IsNew => GetRecordRows(PlayerRec.player_hero_rec) == 0;

    /// <summary>The hero's row, -1 when the player does not own it.</summary>
    public int FindHero(int hero)
    {
        var row = FindRecordRow(PlayerRec.player_hero_rec, (int)PlayerHeroRecColumn.heroId, hero);
        return row >= 0 && GetInt(PlayerRec.player_hero_rec, row, PlayerHeroRecColumn.hasHero) > 0 ? row : -1;
    }

    public bool HasHero(int hero) => FindHero(hero) >= 0;

    /// <summary>0 for a hero that the player does not own.</summary>
    public int GetHero(int hero, PlayerHeroRecColumn column) => GetInt(PlayerRec.player_hero_rec, FindHero(hero), column);

    public void SetHero(int hero, PlayerHeroRecColumn column, int value) => UpdateRecordGrid(PlayerRec.player_hero_rec, FindHero(hero), (int)column, value);

    public bool HasSkin(int hero, int skin) => skin is >= 1 and <= 32 && (GetHero(hero, PlayerHeroRecColumn.skinBit) >> (skin - 1) & 1) > 0;

    /// <summary>A skin has its own bit; the first comes with the hero.</summary>
    public void AddHero(int hero) => AddRow(PlayerRec.player_hero_rec, hero, 1, 1, 1, 1, 0, 0);

    public void AddSkin(int hero, int skin)
    {
        if (HasHero(hero) && !HasSkin(hero, skin)) SetHero(hero, PlayerHeroRecColumn.skinBit, GetHero(hero, PlayerHeroRecColumn.skinBit) | 1 << (skin - 1));
    }

    /// <summary>It gathers until the player raises the hero.</summary>
    public void AddHeroExperience(int hero, int amount) =>
        SetHero(hero, PlayerHeroRecColumn.exp, (int)Math.Min(GetHero(hero, PlayerHeroRecColumn.exp) + (long)amount, int.MaxValue));
}
