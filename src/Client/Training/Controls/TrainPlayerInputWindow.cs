/*
 * Hands the player's hero to the controls below its node, inactive ones included; without a hero
 * they stay unbound.
 */
namespace Skarn.Client;

/// <summary>The controls of the training ground.</summary>
public sealed class TrainPlayerInputWindow : Window
{
    protected override void OnInit()
    {
        closeAutoDestroy = true;
        if (TrainPlayer.current?.Get<PlayerController>() is not { } player) return;
        foreach (var binding in Node.GetAllBelow<IBindPlayerData>(includeInactive: true)) binding.BindPlayer(player);
    }
}
