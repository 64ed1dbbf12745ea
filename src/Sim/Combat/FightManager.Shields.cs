namespace Skarn.Sim;

/// <summary>Shields that buffers give. The key of a shield is the buffer's uid.</summary>
public sealed partial class FightManager
{
    /// <summary>Adds so many percent of the player's maximum hp to the value.</summary>
    public static void AddShield(ObjectID player, int shieldKey, int value, int mul) => throw new NotImplementedException();
    public static void SetShield(ObjectID player, int shieldKey, int value, int mul) => throw new NotImplementedException();

    /// <summary>Takes the shield and ends its buffer.</summary>
    public static void RemoveShield(ObjectID player, int shieldKey) => throw new NotImplementedException();
}
