/*
 * On each fixed step resets the running cooldowns of the hero's skills and tops up his sp.
 */
namespace Skarn.Client;

/// <summary>In its scene the player's skills are always ready.</summary>
public sealed class PlayerCheatManager : Component
{
    protected override void OnFixedStep()
    {
        if (TrainPlayer.current?.Get<PlayerController>() is not { } player) return;
        foreach (var skill in player.skills)
        {
            if (skill.isCooldown) skill.ResetCooldown();
            // Only ever raises it: 10 with costs of 20 and 50 ends at 50.
            if (skill.costSp > 0 && player.sp < skill.costSp) player.SetSp(skill.costSp);
        }
    }
}
