namespace Skarn.Client;

/// <summary>A piece of the controls that belongs to the player's hero. <see cref="TrainPlayerInputWindow"/> hands him over.</summary>
public interface IBindPlayerData
{
    void BindPlayer(PlayerController player);
}
