using Skarn.Sim;

namespace Skarn.Client;

/// <summary>How far a skill is: being charged, released, or given up. Unknown before its first charge.</summary>
public enum SkillState { Unknown = -1, Begin, Use, Break }

/// <summary>
/// Lets models show the skills of their players. The local player's show at once; of the others at most one begins, one is used
/// and one ends in a frame. <c>PlayerSkillManager.Charging.cs</c> follows what each player charges.
/// </summary>
public sealed partial class PlayerSkillManager : WorldSystem
{
    readonly record struct SkillRequest(int id, int skillId, float stateTime = 0);

    readonly BattleObjects<Component> m_players = new(static player => player.simObjType == SimObjectType.player ? new(player.visualID, player) : null);

    /// <summary>The only one from which something is taken out again: by a break that comes before its turn.</summary>
    readonly LinkedList<SkillRequest?> m_BeginSkillQueue = [];
    readonly Queue<SkillRequest> m_UseSkillQueue = [], m_BreakSkillQueue = [];

    public static PlayerSkillManager? current => World.GetCurrentSystem<PlayerSkillManager>();

    public override void OnCreate()
    {
        enabled = ready = true;
        m_players.OnAdd = static player => player.PushSkill();
        m_players.On(static (player, _) => player.PushSkill(), Attr.curChargeSkillID);
        m_players.Follow();
        if (SimClientManager.Instance is not { } battle) return;
        battle.onStop += Clear;
        battle.onPause += Clear;
    }

    public override void OnDestroy() => m_players.Leave();

    public override void OnUpdate()
    {
        foreach (var (_, player) in m_players) player.ApplySkills();
        if (m_BeginSkillQueue.First is { } begin)
        {
            m_BeginSkillQueue.RemoveFirst();
            if (begin.Value is { } request) Play(request.id, request.skillId, request.stateTime);
        }
        if (m_UseSkillQueue.TryDequeue(out var use)) Play(use.id, use.skillId, 0);
        if (m_BreakSkillQueue.TryDequeue(out var broken)) Stop(broken.id, broken.skillId);
    }

    void Clear()
    {
        // Nobody will tell when the charge ends, and the model is still seen after the battle.
        foreach (var (id, player) in m_players)
            if (player.curChargeSkillID >= 0) Stop(id, player.curChargeSkillID);
        m_players.Clear();
        m_BeginSkillQueue.Clear();
        m_UseSkillQueue.Clear();
        m_BreakSkillQueue.Clear();
    }

    // ---- the phases

    public void PrePlay(int id, string skillName)
    {
        SetSkillState(id, SkillConfigDict.current.GetSkillIdFromName(skillName), SkillState.Unknown);
        Play(id, skillName, 0);
    }

    public void Begin(int id, int skillId, float stateTime)
    {
        SetSkillState(id, skillId, SkillState.Begin);
        if (id == VisualManager.localPlayerID) Play(id, skillId, stateTime);
        else m_BeginSkillQueue.AddLast(new SkillRequest(id, skillId, stateTime));
    }

    public void Use(int id, int skillId)
    {
        if (SkillConfigDict.current.GetSkill(skillId) is not { } skill) return;
        if (skill.ignoreSkillUse)
        {
            Begin(id, skillId, 0);
            return;
        }
        if (!skill.ignoreSkillBegin && IsWaiting(id, skillId)) SetSkillState(id, skillId, SkillState.Use);
        if (id == VisualManager.localPlayerID) Play(id, skillId, 0);
        else m_UseSkillQueue.Enqueue(new(id, skillId));
    }

    public void Break(int id, int skillId)
    {
        if (SkillConfigDict.current.GetSkill(skillId) is not { } skill) return;
        if (skill.ignoreSkillUse)
        {
            // It has no other release than the end of its charge.
            if (GetSkillState(id, skillId) == SkillState.Begin) SetSkillState(id, skillId, SkillState.Use);
            return;
        }
        if (IsWaiting(id, skillId)) SetSkillState(id, skillId, SkillState.Break);
        if (id == VisualManager.localPlayerID) Stop(id, skillId);
        else if (!CancelBegin(id, skillId)) m_BreakSkillQueue.Enqueue(new(id, skillId));
    }

    /// <summary>False when the model has begun already. The request keeps its turn, so that the others keep theirs.</summary>
    bool CancelBegin(int id, int skillId)
    {
        for (var node = m_BeginSkillQueue.First; node is not null; node = node.Next)
        {
            if (node.Value is not { } request || request.id != id || request.skillId != skillId) continue;
            node.Value = null;
            return true;
        }
        return false;
    }

    static void Play(int id, int skillId, float startTime)
    {
        if (SkillConfigDict.current.GetSkillNameFromId(skillId) is { } name) Play(id, name, startTime);
    }

    static void Play(int id, string skillName, float startTime) => VisualManager.GetGameObject(id)?.Send<IUseSkillHandler>(handler => handler.PlaySkillPlable(skillName, startTime));

    static void Stop(int id, int skillId)
    {
        if (SkillConfigDict.current.GetSkillNameFromId(skillId) is { } name) VisualManager.GetGameObject(id)?.Send<IUseSkillHandler>(handler => handler.StopSkillPlable(name, false));
    }

    // ---- how far they are

    /// <summary>False for a skill that was never begun.</summary>
    public bool CheckIfSkillWait(int id, string skillName) =>
        m_players.Find(id)?.skillStates.TryGetValue(SkillConfigDict.current.GetSkillIdFromName(skillName), out var state) == true
        && state is SkillState.Unknown or SkillState.Begin;

    bool IsWaiting(int id, int skillId) => GetSkillState(id, skillId) is SkillState.Unknown or SkillState.Begin;

    public SkillState GetSkillState(int id, int skillId) => m_players.Find(id)?.skillStates.GetValueOrDefault(skillId, SkillState.Unknown) ?? SkillState.Unknown;

    public void SetSkillState(int id, int skillId, SkillState state)
    {
        if (m_players.Find(id) is { } player) player.skillStates[skillId] = state;
    }

    /// <summary>-1 while the player charges nothing.</summary>
    public int QueryCurChargeSkill(int id) => m_players.Find(id)?.curChargeSkillID ?? -1;
}
