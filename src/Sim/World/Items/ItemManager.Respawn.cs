namespace Skarn.Sim;

public sealed partial class ItemManager
{
    /// <summary>A picked item is to come back at its place.</summary>
    public void OnRegenerateItemBePick(ObjectID player, ObjectID item) => throw new NotImplementedException();
}
