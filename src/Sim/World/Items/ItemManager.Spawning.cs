namespace Skarn.Sim;

public sealed partial class ItemManager
{
    /// <summary>Creates an item or NPC of the spawn table; the Null id when that fails.</summary>
    public ObjectID SpawnObject(string configName, SpawnTransform transform, ObjectID? createSource = null, int heroIndex = -1, int skinIndex = -1) =>
        throw new NotImplementedException();

    /// <summary>The same after a while, as a thing of <paramref name="source"/>.</summary>
    public void SpawnObjectDelay(string configName, int x, int y, int z, int angle, int delayTime, ObjectID source) => throw new NotImplementedException();

    /// <summary>Gives a new item the camp and the strength of the object that made it.</summary>
    public void OnItemCreate(ObjectID item, ObjectID source) => throw new NotImplementedException();
}
