namespace Skarn.Sim;

/// <summary>Columns of "sugarRec": one row for each prop ball that lies at a fixed place of the scene.</summary>
public enum SugarRecCol
{
    /// <summary>The place, as its index in the scene's list.</summary>
    index = 0,

    /// <summary>The ball's kind.</summary>
    configName = 1,
}
