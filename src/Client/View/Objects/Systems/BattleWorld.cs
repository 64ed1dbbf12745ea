namespace Skarn.Client;

/// <summary>The view of a battle. It stands behind <see cref="SimClientManager"/> in the scene, whose events its systems follow.</summary>
public sealed class BattleWorld : World
{
    protected override void OnCreated()
    {
        base.OnCreated();
        // The order in which they hear of each event.
        AddSystem<AliveManager>();
        AddSystem<ProximityCheckManager>();
        AddSystem<TransformManager>();
        AddSystem<BattleWindowManager>();
        AddSystem<PlayerSkillManager>();
        AddSystem<PlayerHudManager>();
        AddSystem<PlayerSpManager>();
        AddSystem<NpcVisualManager>();
        AddSystem<CallVisualManager>();
        AddSystem<BulletManager>();
        AddSystem<PlayerMoveInputManager>();
        AddSystem<BossVisualManage>();
        AddSystem<AimingManager>();
        AddSystem<WatchBattleManager>();
        AddSystem<MatchRankManager>();
        AddSystem<BufferManager>();
        AddSystem<FlyManager>();
    }
}
