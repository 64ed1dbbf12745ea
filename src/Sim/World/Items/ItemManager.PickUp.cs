namespace Skarn.Sim;

public sealed partial class ItemManager
{
    /// <summary>The player has reached an item.</summary>
    public void pickItem(string logicType, ObjectID player, ObjectID sender) => throw new NotImplementedException();

    /// <summary>The player has left an item that takes time to pick.</summary>
    public void BreakPickFlow(ObjectID player, ObjectID item) => throw new NotImplementedException();

    public void BreakAllPickFlow(ObjectID player) => throw new NotImplementedException();

    /// <summary>For the camp mode: a picked drop may be worth score.</summary>
    public void HandlePlayerPickupItemAddScore(ObjectID player, ObjectID item) => throw new NotImplementedException();
}
