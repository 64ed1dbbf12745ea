namespace Skarn.Client;

/// <summary>What a killed player of the camp mode leaves behind.</summary>
public sealed class CampDropItemConfig : netItemConfig
{
    public string flyEffectKey = "";
    public int destroyPickTime;
    public int floorCount;
    public int addScore;
}
