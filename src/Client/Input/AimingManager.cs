/*
 * Follows a skill button from press to release and turns it into an aim direction and an indicator
 * on the local player's model. A press settles the direction in AimingRuntime, from the stick, the
 * model's facing or a chosen enemy, and takes an indicator from the pool; holding updates the
 * direction; release starts a short timer. OnUpdate redraws the one indicator from AimingRuntime
 * in each frame and gives it back when the timer has run out. The looks come from a table by skill
 * name, filled when the local player is created.
 */
using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Shows where a held skill will go, and chooses whom it aims at while the player does not say it.</summary>
public sealed class AimingManager : WorldSystem
{
    /// <summary>Seconds for which the indicator stays after the release.</summary>
    const float kDeleteTime = 0.1f;

    /// <summary>By the names of skills.</summary>
    readonly Dictionary<string, AimingVisualConfig> m_Configs = [];
    Node? m_Instance;
    AimingBaseBehaviour? m_Behaviour;
    AimingVisualConfig? m_Config;
    /// <summary>
    /// Allows one automatic choice per press: used up by the press even if no enemy is found, and
    /// given back on release.
    /// </summary>
    bool m_AutoAimingFirstTime = true;
    /// <summary>
    /// Set on release and cleared by RemoveInstance, so a new press within the delay also cancels
    /// the pending removal.
    /// </summary>
    bool m_IsDeleting;
    float m_DeleteElapsedTime;

    public static AimingManager? current => World.GetCurrentSystem<AimingManager>();

    public override void OnCreate()
    {
        enabled = ready = true;
        if (SimClientManager.Instance is not { } battle) return;
        battle.playerCreate += OnPlayerCreate;
        battle.onPause += RemoveInstance;
        battle.onStop += RemoveInstance;
    }

    public override void OnDestroy()
    {
        RemoveInstance();
        m_Configs.Clear();
    }

    // ---- indicators by skill

    void OnPlayerCreate(ClientObject player)
    {
        if (player.visualID == VisualManager.localPlayerID) SetLocalPlayerConfig((int)player.QueryAttr(Attr.heroIndex));
    }

    public void SetLocalPlayerConfig(int roleIndex)
    {
        // An unknown role leaves the table as it is; a known one empties it first, so no skill of
        // the former hero remains.
        if (RoleConfigDatabase.GetRole(roleIndex) is not { } role) return;
        m_Configs.Clear();
        foreach (var name in role.skills)
            if (SkillConfigDict.current?.GetSkill(name) is { hasAimingLine: true } skill) AddConfig(skill.Name, skill.aimingConfig);
    }

    public void AddConfig(string key, AimingVisualConfig? config)
    {
        if (key != "" && config != null) m_Configs[key] = config;
    }

    public AimingVisualConfig? GetConfig(string key) => m_Configs.GetValueOrDefault(key);

    // ---- a skill button

    public void OnSkillButtonPressBegin(ClientObject? clientObject, SkillConfig? skill, Vector3 dir, bool hasDraging)
    {
        if (clientObject == null || skill == null) return;
        dir = GetAim(skill, dir, hasDraging);
        // GetAim gives zero for a hand-aimed skill whose stick is not dragged yet; the model's
        // facing stands in.
        if (dir == Vector3.Zero) dir = VisualManager.LocalPlayerGameObject?.Forward ?? Vector3.Zero;
        AimingRuntime.SetLocalPlayerAimDirection(dir);
        if (AimingRuntime.autoAimEnable)
        {
            // Release does not clear the last press's target, so it has to go before a new one is
            // chosen.
            AimingRuntime.ClearAutoAimDirection();
            if (m_AutoAimingFirstTime && skill.config is { autoAimEnable: true } rules && GetAutoAimDirSelectDir(clientObject, rules.autoAimSetting_MaxRange) is { } target)
            {
                AimingRuntime.SetAutoAimDirection(target);
                // SetAutoAimDirection leaves the player's own aim untouched, so both are set. The
                // chosen enemy takes precedence over the direction passed in.
                AimingRuntime.SetLocalPlayerAimDirection(target);
            }
            m_AutoAimingFirstTime = false;
        }
        // An item's skill is none of the hero's.
        ShowInstance(GetConfig(skill.Name) ?? (skill.hasAimingLine ? skill.aimingConfig : null));
    }

    /// <summary>
    /// While an automatic target holds, undragged input is ignored. A zero aim changes nothing, so
    /// the last direction stays when the stick gives none.
    /// </summary>
    public void OnSkillButtonPressing(SkillConfig? skill, Vector3 dir, bool hasDraging)
    {
        if (skill == null) return;
        if (AimingRuntime.hasAutoAimDirection)
        {
            // The stick takes over from the next frame on.
            if (hasDraging) AimingRuntime.ClearAutoAimDirection();
        }
        else if (GetAim(skill, dir, hasDraging) is var aim && aim != Vector3.Zero)
        {
            AimingRuntime.SetLocalPlayerAimDirection(aim);
        }
    }

    public void OnSkillButtonPressEnd(SkillConfig? skill)
    {
        if (skill == null) return;
        DeleteAiming();
        m_AutoAimingFirstTime = true;
    }

    static Vector3 GetAim(SkillConfig skill, Vector3 dir, bool hasDraging) => skill.aimMode == AimMode.hand && !hasDraging ? Vector3.Zero : dir;

    /// <summary>Toward the weakest enemy in sight and range, by its model; none without one.</summary>
    public static Vector3? GetAutoAimDirSelectDir(ClientObject player, int searchRange)
    {
        if (SimClientManager.Instance is not { } battle) return null;
        ClientObject? best = null;
        foreach (var other in battle.clientPlayerList)
        {
            if (other == player || SimClientManager.IsFriend(player, other) || !(bool)other.QueryAttr(Attr.alive)) continue;
            if (Point3.Distance2D(player.position, other.position) > searchRange || !SimClientManager.ACanSeeB(player, other)) continue;
            // Fewer hp wins whatever the distance within range: an enemy with 300 hp at the edge
            // is taken before one with 500 close by.
            if (best == null || Rank(other).CompareTo(Rank(best)) < 0) best = other;
        }
        // The choice was made on simulated positions, but the direction needs both models. If the
        // chosen enemy has none, no second-best is tried.
        if (best == null || VisualManager.GetGameObject(best.visualID) is not { } target || !target) return null;
        if (VisualManager.LocalPlayerGameObject is not { } own) return null;
        return AimingRuntime.OnGround(target.Position - own.Position);

        static (int Hp, int Distance) Rank(ClientObject target) => ((int)target.QueryAttr(Attr.hp), target.position.LengthSquare());
    }

    // ---- the indicator

    /// <summary>Where on the local player's model things are attached; none without a model.</summary>
    public static Node? GetPoint(PointType point) => VisualManager.LocalPlayerGameObject is { } model ? model.GetBelow<PlayerRoleVisual>()?.GetPoint(point) ?? model : null;

    void ShowInstance(AimingVisualConfig? config)
    {
        // Comes before the checks, so a skill without an indicator still takes away the previous
        // one.
        RemoveInstance();
        if (config == null || GetPoint(config.point) is not { } point) return;
        m_Instance = ObjectPoolDatabase.Pop(config.effectKey, point.ToWorld(config.offset), Heading);
        m_Behaviour = m_Instance?.Get<AimingBaseBehaviour>();
        m_Config = config;
        // It may come from the pool as its last user left it.
        m_Behaviour?.Refresh(1, config);
    }

    /// <summary>
    /// The angle is counted from +Z toward +X: an aim along +X is 90 degrees, here half of pi about
    /// the Y axis.
    /// </summary>
    static Quaternion Heading => Quaternion.CreateFromAxisAngle(Vector3.UnitY, AimingRuntime.aimingLineAngle * MathF.PI / 180);

    /// <summary>
    /// Only starts the timer; until it runs out the indicator goes on following the model and the
    /// aim.
    /// </summary>
    public void DeleteAiming() => (m_IsDeleting, m_DeleteElapsedTime) = (true, 0);

    void RemoveInstance()
    {
        // It goes home to its pool.
        if (m_Instance) m_Instance.Active = false;
        (m_Instance, m_Behaviour, m_Config, m_IsDeleting) = (null, null, null, false);
    }

    public override void OnUpdate()
    {
        if (m_Instance && m_Config != null)
        {
            // The indicator is moved by hand in each frame, before Refresh, which draws from the
            // node's place. Without linkAsChild it stays where it was put down.
            if (m_Config.linkAsChild && GetPoint(m_Config.point) is { } point)
                (m_Instance.Position, m_Instance.Rotation) = (point.ToWorld(m_Config.offset), Heading);
            m_Behaviour?.Refresh(1, m_Config);
        }
        if (!m_IsDeleting) return;
        m_DeleteElapsedTime += Time.Delta;
        // With frames of 0.04 seconds the sums are 0.04, 0.08 and 0.12, so the third frame removes
        // it.
        if (m_DeleteElapsedTime > kDeleteTime) RemoveInstance();
    }
}
