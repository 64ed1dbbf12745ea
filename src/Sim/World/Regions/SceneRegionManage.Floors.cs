namespace Skarn.Sim;

public sealed partial class SceneRegionManage
{
    /// <summary>Takes random floors of a camp for the player's own; gives how many.</summary>
    public int RandomOccupyFloors(ObjectID player, int playerCamp, int targetCamp, int floorCount) => throw new NotImplementedException();

    /// <summary>A floor of another camp, as a goal for bots.</summary>
    public bool RandomGetEnemyFloorPos(int selfCamp, out int x, out int z) => throw new NotImplementedException();
}
