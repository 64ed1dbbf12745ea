namespace Skarn.Client;

/// <summary>On the player's level: what is missing to the next one can be bought there.</summary>
public sealed class AdventureCurPositionData(Action onOpen) : BindableDataProvider
{
    readonly int m_Cost = AdventureDatabase.current!.buyToNextLevelCapitalAmount;

    public override string GetString(string key) => key == "Cost" ? $"{m_Cost}" : "";

    public override Sprite? GetSprite(string key) =>
        key == "CostIcon" ? SpriteDatabase.current.GetSprite("CapitalType", (int)AdventureDatabase.current!.buyToNextLevelCapitalType) : null;

    public override BindAction? GetAction(string key) => key == "Buy" ? _ => onOpen() : null;
}
