namespace Skarn.Client;

/// <summary>A view model whose values a timeline counts up.</summary>
public interface IBattleResultView
{
    /// <summary>From 0, as it was before, to 1.</summary>
    void SetDataProgress(string key, float t);

    /// <summary>Shows what the player has got, and calls back when he has seen it.</summary>
    void ShowReward(Action done);
}
