using System.Text.Json.Serialization;

namespace Skarn.Server;

/// <summary>Something that players can get, and what it gives.</summary>
[JsonPolymorphic(UnknownDerivedTypeHandling = JsonUnknownDerivedTypeHandling.FallBackToBaseType, IgnoreUnrecognizedTypeDiscriminators = true)]
[JsonDerivedType(typeof(Material), "MaterialItemData")]
[JsonDerivedType(typeof(Money), "AddMoneyItemData")]
[JsonDerivedType(typeof(Experience), "AddExpItemData")]
[JsonDerivedType(typeof(JewelItem), "AddJewelItemData")]
[JsonDerivedType(typeof(HeroItem), "HeroItemData")]
[JsonDerivedType(typeof(SkinItem), "SkinItemData")]
[JsonDerivedType(typeof(HeroExperience), "HeroExpItemData")]
[JsonDerivedType(typeof(AnyHeroExperience), "SelectHeroExpItemData")]
[JsonDerivedType(typeof(Gift), "GiftItemData")]
[JsonDerivedType(typeof(TitleItem), "AddTitleItemData")]
[JsonDerivedType(typeof(RankScoreItem), "AddRankingScoreItemData")]
[JsonDerivedType(typeof(AdventureItem), "AddAdventureValueItemData")]
[JsonDerivedType(typeof(IconItem), "PlayerIconItemData")]
record Item
{
    public static readonly Dictionary<string, Item> All = Content.Read<Item>("items").ToDictionary(static item => item.Name, static item => item.Value);
}

sealed record Material : Item;

sealed record Money(CapitalType CapitalType, int IncValue) : Item;

sealed record Experience(int IncValue) : Item;

sealed record JewelItem(string JewelId, int IncValue = 1) : Item;

sealed record HeroItem(int HeroIndex) : Item;

sealed record SkinItem(int HeroIndex, int SkinIndex) : Item;

sealed record HeroExperience(int HeroIndex) : Item;

/// <summary>For a hero of the player's choice.</summary>
sealed record AnyHeroExperience : Item;

/// <summary>A box, which is opened at once.</summary>
sealed record Gift(Gift.Content[] Items) : Item
{
    public sealed record Content(string Data, int Amount);
}

sealed record TitleItem(int TitleId) : Item;

sealed record RankScoreItem(int Score = 1) : Item;

sealed record AdventureItem(int Value = 1) : Item;

sealed record IconItem(int IconId, bool IsFree) : Item;
