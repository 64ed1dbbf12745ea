/*
 * Polls the network state and makes the next move towards a battle: queue, pick a hero, report
 * ready. Enter yields a wait between rounds and ends once the battle state reaches loading; in
 * each round GoOn makes at most one move, chosen afresh from the current state.
 */
using Skarn.Client;
using Skarn.Net;
using Skarn.Platform;
using Steps = System.Collections.Generic.IEnumerator<Skarn.Platform.IWait?>;

namespace Skarn.Game;

/// <summary>Takes the player through lobby and choice of heroes straight into a battle.</summary>
public static class DirectBattle
{
    const float Interval = 0.25f;

    public static Steps Enter(string battleType)
    {
        while (!NetManager.HasInstance() || NetBattleInfo.Instance.battleState < BattleState.loading)
        {
            if (NetManager.HasInstance() && NetManager.Instance.status == NetStatus.ingame) GoOn(battleType);
            yield return Wait.Seconds(Interval);
        }
    }

    static void GoOn(string battleType)
    {
        var battle = NetBattleInfo.Instance;
        switch (battle.battleState)
        {
            case BattleState.unknow when NetQueueInfo.Instance.queueState == QueueState.none:
                NetQueueInfo.Instance.QueueBattle(battleType);
                break;
            // Has to stand before the ready case: a player with hero -1 who is not ready matches
            // both, and the first match wins.
            case BattleState.selectHero when battle.selfPlayerItemInRoom is { hero: < 0 }:
                battle.SendSelectHero(RoleSelectManager.roleIndex);
                break;
            case BattleState.selectHero when battle.selfPlayerItemInRoom is { ready: false }:
                battle.SendReady(true);
                break;
        }
    }
}
