namespace Skarn.Client;

/// <summary>A view model whose values a timeline counts up.</summary>
public interface IBattleResultView
{
    /// <summary>From 0, as it was before, to 1.</summary>
    void SetDataProgress(string key, float t);
}
