using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Runs effects as long as it is there.</summary>
public sealed class heartBeatItemConfig : netItemConfig
{
    /// <summary>Milliseconds.</summary>
    public int UpdateStep = 100;
    public EffectDefineBuff[] effects = [];
}
