namespace Skarn.Sim;

/// <summary>A kind of prop ball and its weight in percent when a new one is drawn.</summary>
public sealed class RefresSugarItem
{
    public string configName = "";
    public int ratio;
}
