namespace Skarn.Sim;

/// <summary>What a killed player loses of its prop score: a share for the killer, and balls for everybody.</summary>
public sealed class PropItemManager : ISimLogic
{
    // Spawn names of the prop balls.
    public const string PROP_ITEM_1 = "shuxingqiu1";
    public const string PROP_ITEM_2 = "shuxingqiu2";
    public const string PROP_ITEM_3 = "shuxingqiu3";
}
