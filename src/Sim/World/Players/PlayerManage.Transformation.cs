namespace Skarn.Sim;

public sealed partial class PlayerManage
{
    /// <summary>Turns the player into another model, also from one such model into the next.</summary>
    public void ChangeModelBegin(ObjectID player, SpecialRoleConfig config) => throw new NotImplementedException();

    public void ChangeModelEnd(ObjectID player) => throw new NotImplementedException();
}
