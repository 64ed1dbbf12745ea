using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>
/// The root of every player's model, through which the rest of the view speaks to it. The body below may change at any time:
/// what was said of the former one holds for the next.
/// </summary>
public sealed class PlayerRoleVisual : Component, IReliveHandler, ISetVisibleHandler, ISetMaterialHandler, IScaleHandler, IEffectPoolProvider,
    ISimpleEffectProvider, IPlayerIDCheck, IFootprintPlayer, IBulletPoint, IPlayerKeyProvider, IDieHandler, IPointProvider, IChangeModelFinishHandler, ISetActionSetHandler
{
    const string DiePlayable = "role_die";

    /// <summary>No body falls for so many seconds.</summary>
    const float FallTime = 10;

    Node m_visualTransform = null!;
    Node? m_curModel;
    Animator? m_curAnimator;
    RenderVisibleController? m_curVisibleControl;
    RenderMaterialController? m_curMaterialControl;
    PlayablePlayComponent m_playable = null!;
    EffectList m_effectList = null!;
    SkillUser? m_skillUser;
    PointList? m_curPointList;
    int m_actionSet, m_materialIndex, m_VisualID;
    float m_scale = 1;
    bool m_visible = true, m_Dead;

    /// <summary>Whether the animator has an "ActionSet".</summary>
    public bool canSetActionSet;

    [JsonIgnore] public int roleIndex { get; set; }
    [JsonIgnore] public int skinIndex { get; set; }

    [JsonIgnore]
    public int visualID
    {
        get => m_VisualID;
        set
        {
            m_VisualID = value;
            m_skillUser?.visualID = value;
        }
    }

    /// <summary>The ring under it.</summary>
    [JsonIgnore] public int effectId { get; set; } = SimpleEffectManager.ERROR_ID;

    public Node visualTransform => m_visualTransform;
    public Animator? animator => m_curAnimator;
    public string roleKey => RoleKeyIndexDatabase.GetRoleKey(roleIndex);

    protected override void OnCreated()
    {
        m_visualTransform = Node.Find("Visual") ?? new Node("Visual", Node);
        m_visualTransform.LocalPosition = Vector3.Zero;
        m_visualTransform.LocalRotation = Quaternion.Identity;
        m_visualTransform.LocalScale = new(m_scale);
        m_effectList = Node.GetOrAdd<EffectList>();
        m_playable = Node.GetOrAdd<PlayablePlayComponent>();
        m_playable.customBindAction = BindPlayable;
        m_playable.isWaitLoading = true;
        m_skillUser = Get<SkillUser>();
    }

    // Taken from the pool: nothing of its last player may stay.
    protected override void OnEnabled()
    {
        (m_visible, m_Dead) = (true, false);
        m_materialIndex = m_actionSet = 0;
        SetScale(1);
        m_skillUser?.Enabled = true;
    }

    protected override void OnDisabled()
    {
        m_curModel?.Active = false;
        // The body may serve another player from now on.
        (m_curModel, m_curAnimator, m_curPointList, m_curVisibleControl, m_curMaterialControl) = (null, null, null, null, null);
    }

    public void OnChangeModelFinish(Node newModel)
    {
        newModel.Active = true;
        m_curPointList = newModel.Get<PointList>();
        // Before the old model goes: what hangs on it would go along.
        m_effectList.pointList = m_curPointList;
        var newAnimator = newModel.GetBelow<Animator>();
        var oldModel = m_curModel;
        if (oldModel is not null)
        {
            SyncAnimator.CopyParmeters(m_curAnimator, newAnimator);
            // It lies there already, and does not fall once more.
            if (m_Dead) newAnimator?.Update(FallTime);
            oldModel.Active = false;
        }
        (m_curModel, m_curAnimator) = (newModel, newAnimator);
        SetActionSet(m_actionSet);

        m_playable.SetAnimator(newAnimator);
        m_playable.isWaitLoading = false;
        if (m_curPointList?.FindPointTransform(PointType.Hud) is { } hudPoint) PlayerHudManager.current?.ResetHudPosition(Node, hudPoint.LocalPosition);

        m_curVisibleControl = newModel.Get<RenderVisibleController>();
        m_curMaterialControl = newModel.Get<RenderMaterialController>();
        SetMaterial(m_materialIndex);
        if (oldModel is not null) m_playable.RebindPlayingPlayables();

        // By number: the registry does not know a new root yet, and would hide it.
        SetVisible(VisualManager.QueryObjectVisible(visualID));
        VisualManager.SetAnimator(visualID, newAnimator);
    }

    public void SetVisible(bool visible)
    {
        m_visible = visible;
        m_curVisibleControl?.SetVisible(visible);
        m_effectList.Visible = visible;
    }

    public void SetMaterial(int index)
    {
        m_materialIndex = index;
        m_curMaterialControl?.SetMaterial(index);
        m_effectList.SetMaterial(index);
    }

    public void SetScale(float scale)
    {
        m_scale = scale;
        m_visualTransform.LocalScale = new(scale);
    }

    public void SetActionSet(int value)
    {
        m_actionSet = value;
        if (canSetActionSet) m_curAnimator?.SetInt("ActionSet", value);
    }

    public void Die()
    {
        m_Dead = m_effectList.Dead = true;
        m_playable.Play(DiePlayable, 0);
        m_skillUser?.StopAll();
        m_skillUser?.Enabled = false;
    }

    public void Relive()
    {
        m_Dead = m_effectList.Dead = false;
        // It lasts as long as death does.
        m_playable.Stop(DiePlayable);
        m_skillUser?.Enabled = true;
        SimClientManager.Instance?.RefreshObjectModelVisible(Node);
    }

    public string GetEffectPool(EffectType type, string key) => (key, type) switch
    {
        ("", _) => "",
        (_, EffectType.Skin) => ObjectPoolDatabase.GetRolePoolKey(roleKey, skinIndex, key),
        (_, EffectType.Role) => ObjectPoolDatabase.GetRolePoolKey(roleKey, 1, key),
        _ => key,
    };

    public string? GetSimpleEffectKey(EffectType type, string key) => (key, type) switch
    {
        ("", _) => null,
        (_, EffectType.Skin) => RoleVisualDatabase.GetRoleKey(roleKey, skinIndex, key),
        (_, EffectType.Role) => RoleVisualDatabase.GetRoleKey(roleKey, key),
        _ => null,
    };

    public void PlayFootprint(Node go, string key)
    {
        if (!m_Dead && Running) FootprintManager.CreateFootprint(go, key, Node.Position, Node.Rotation);
    }

    public Node GetGameObject() => Node;

    public bool IsLocalPlayer() => Node == VisualManager.LocalPlayerGameObject;

    public Node GetFirePoint(string key) => m_visualTransform;

    public Node GetPoint(PointType type) => m_curPointList?.GetPointTransform(type) ?? Node;

    /// <summary>What only the body has. Timelines do not touch its materials while a special one is on.</summary>
    void BindPlayable(Director director, TimelineTrack track)
    {
        if (track.OutputType == typeof(RenderMaterialController)) director.Bind(track, m_materialIndex < 1 ? m_curMaterialControl : null);
        else if (track is ActivePlayableTrack) director.Bind(track, m_curModel);
    }
}
