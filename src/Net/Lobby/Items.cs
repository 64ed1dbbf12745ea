namespace Skarn.Net;

/// <summary>The currencies. <see cref="CapitalName"/> says in which attributes the player has them.</summary>
public enum CapitalType
{
    gold = 0,
    nobind = 1,
    jewelPiece = 3,
    jewelTicket = 4,
    rename = 7,
}

/// <summary>What an item is good for.</summary>
public enum ItemType
{
    unknown = -1,
    material = 0,
    addMoney = 10,
    addExp = 11,
    addExpBuff = 13,
    addJewel = 14,
    addRankingScore = 15,
    addAdventureValue = 16,
    hero = 20,
    skin = 21,
    gift = 22,
    title = 24,
    iconItem = 25,
    unlockSceneItem = 26,
    randGift = 27,
    heroExp = 28,
    randomHeroExp = 29,
    randomHero = 30,
    selectHeroExp = 31,
}

/// <summary>How a thing is shown that the player has got: the third value of each group in <see cref="ServerCustom.ObtainItemNoyice"/>.</summary>
public enum VisualType : byte
{
    none = 0,           // known by other means: it is only counted
    hero = 1,           // "HERO-SKIN"
    skin = 2,           // "HERO-SKIN"
    jewel = 3,
    heroExp = 4,        // "HERO-…", and how much
    toolItem = 5,
    box = 6,
    capital = 7,
}
