using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Keeps a <see cref="PlayerHud"/> over every player's model, and shows who is the best.</summary>
public sealed partial class PlayerHudManager : WorldSystem
{
    const string PoolKey = "player_hud", LevelUpPlayable = "effects_cj_shengji";

    /// <summary>Smaller gains of score would fly up all the time.</summary>
    const int LeastShownGain = 100;

    readonly (string Attribute, Action<AttrCallbackPara> Handler)[] m_handlers;
    readonly ClientObjectRank m_MvpRank = new();
    readonly Dictionary<int, Item> m_items = [];
    readonly PlayerHudCrowd m_crowd = new();
    Canvas m_canvas = null!;
    bool m_firstAdd = true;

    public PlayerHudManager() => m_handlers =
    [
        (Attr.playerLevel, OnLevelChanged),
        (Attr.playerExp, OnExpChanged),
        (Attr.hp, OnHpChanged),
        (Attr.maxHp, OnHpChanged),
        (Attr.shield, OnHpChanged),
        (Attr.score, OnScoreChanged),
        (Attr.killCount, OnMvpUp),
        (Attr.assist, OnMvpUp),
        (Attr.deathCount, OnMvpDown),
        (Attr.alive, OnAliveChanged),
    ];

    public static PlayerHudManager? current => World.GetCurrentSystem<PlayerHudManager>();

    public override void OnCreate()
    {
        enabled = ready = true;
        m_canvas = WindowDatabase.CreateCanvasInScene("Hud Canvas", 100);
        m_canvas.sortingLayer = SortingLayer.underole;
        m_canvas.touchable = false;
        if (SimClientManager.Instance is { } battle)
        {
            battle.playerCreate += Add;
            battle.playerRemove += Remove;
            battle.onClear += Clear;
        }
        VisualManager.onSetPlayerGameObject += OnSetModel;
    }

    public override void OnDestroy()
    {
        Clear();
        if (SimClientManager.Instance is { } battle)
        {
            battle.playerCreate -= Add;
            battle.playerRemove -= Remove;
            battle.onClear -= Clear;
        }
        VisualManager.onSetPlayerGameObject -= OnSetModel;
        m_canvas.Node.Destroy();
    }

    public Item? GetItem(int visualId) => m_items.GetValueOrDefault(visualId);

    public Item? GetItem(ObjectID objId) => SimClient.Instance?.clientObjFactory.GetClientObject(objId) is { } player ? GetItem(player.visualID) : null;

    void Add(ClientObject player) => Add(player.visualID, player);

    void Remove(ClientObject player) => Remove(player.visualID);

    public void Add(int visualId, ClientObject? player)
    {
        if (player == null) return;
        Remove(visualId);
        if (m_firstAdd)
        {
            m_firstAdd = false;
            m_MvpRank.startTime = MatchFightConfig.GetConfig(GameManager.Instance.matchType.ToString())?.mvpStartTime ?? 0;
        }
        m_MvpRank.Add(player);
        foreach (var (attribute, handler) in m_handlers) player.AddAttrCallback(attribute, handler);
        m_items[visualId] = new(player);
        if (VisualManager.GetGameObject(visualId) is { } model) OnSetModel(visualId, model);
    }

    public void Remove(int visualId)
    {
        if (!m_items.Remove(visualId, out var item)) return;
        item.Drop();
        m_MvpRank.Remove(item.clientObject);
        foreach (var (attribute, handler) in m_handlers) item.clientObject.RemoveAttrCallback(attribute, handler);
    }

    public void Clear()
    {
        foreach (var id in m_items.Keys.ToArray()) Remove(id);
        m_MvpRank.Clear();
    }

    void OnSetModel(int visualId, Node? model)
    {
        if (GetItem(visualId) is not { } item) return;
        item.Drop();
        if (!model || ObjectPoolDatabase.Pop(PoolKey, m_canvas.Node)?.Get<PlayerHud>() is not { } hud) return;
        var player = item.clientObject;
        hud.objectType = ObjectTypeManager.GetObjectType(player);
        hud.matchType = GameManager.Instance.matchType;
        hud.selfCamp = (int)player.QueryAttr(Attr.camp);
        hud.playerName = (string)player.QueryAttr(Attr.name);
        hud.RefreshColor();
        hud.maxLevel = PlayerUpgradeDatabase.GetMaxLevel();
        hud.Visible = false;
        hud.Alive = (bool)player.QueryAttr(Attr.alive);
        (item.hud, item.target) = (hud, model);
        // Its body came before anybody knew whose it is.
        if (model.GetBelow<PointList>()?.FindPointTransform(PointType.Hud) is { } place) item.offset = place.LocalPosition;
        item.PushLevel();
        item.PushHp();
        hud.Mvp = m_MvpRank.IsFirst(player);
    }

    /// <summary>Another model of the player may be higher. The place is its HUD point, seen from its root.</summary>
    public void ResetHudPosition(Node model, Vector3 localPosition) => GetItem(VisualManager.GetVisualID(model.Id))?.offset = localPosition;

    // ---- what changes

    void OnHpChanged(AttrCallbackPara change)
    {
        if (GetItem(change.objId) is not { } item) return;
        var value = (int)change.newValue;
        if (change.attrName == Attr.hp) item.hp = value;
        else if (change.attrName == Attr.maxHp) item.maxHp = value;
        else item.shield = value;
        item.PushHp();
    }

    void OnExpChanged(AttrCallbackPara change)
    {
        if (GetItem(change.objId) is not { } item) return;
        item.exp = (int)change.newValue;
        item.PushLevel();
    }

    void OnLevelChanged(AttrCallbackPara change)
    {
        if (GetItem(change.objId) is not { } item) return;
        var level = (int)change.newValue;
        if (item.target && level > item.level) PlayablePlayMessage.Play(item.target, LevelUpPlayable);
        item.level = level;
        item.PushLevel();
    }

    /// <summary>Players only see their own gains.</summary>
    void OnScoreChanged(AttrCallbackPara change)
    {
        var gain = (int)change.newValue - (int)change.oldValue;
        if (gain >= LeastShownGain && GetItem(change.objId) is { target: { } target } item && item.clientObject.visualID == VisualManager.localPlayerID)
            FlowTextManager.current?.Create("addscore", TextManager.GetText("addScoreFlowText", gain), target.Position + item.offset);
    }

    void OnAliveChanged(AttrCallbackPara change) => GetItem(change.objId)?.hud?.Alive = (bool)change.newValue;

    void OnMvpUp(AttrCallbackPara change)
    {
        if (GetItem(change.objId) is { } item) RefreshSigns(m_MvpRank.Up(item.clientObject));
    }

    void OnMvpDown(AttrCallbackPara change)
    {
        if (GetItem(change.objId) is { } item) RefreshSigns(m_MvpRank.Down(item.clientObject));
    }

    void RefreshSigns(List<ObjectID> players)
    {
        foreach (var id in players)
            if (GetItem(id) is { } item) item.hud?.Mvp = m_MvpRank.IsFirst(item.clientObject);
    }

    // ---- each frame

    public override void OnUpdate()
    {
        UpdateHudPosition();
        if (!m_MvpRank.hasFirst && m_items.Count > 0 && m_MvpRank.hasStarted) RefreshSigns(m_MvpRank.SortKdi());
    }

    void UpdateHudPosition()
    {
        if (CameraManager.camera is not { } camera) return;
        foreach (var (id, item) in m_items)
        {
            if (!item.hud || !item.target || !item.target.ActiveInTree) continue;
            item.hud.Visible = VisualManager.QueryObjectVisible(id);
            if (!item.hud.Visible || !item.hud.Alive) continue;
            // It stays upright before its own camera: leaning with the battle's, it would be half as high.
            var seen = camera.WorldToScreen(item.target.Position + item.offset);
            if (!m_canvas.rect.ScreenToLocal(new(seen.X, seen.Y), out var place)) continue;
            // Players see their own before all others.
            var distance = id == VisualManager.localPlayerID ? float.MinValue : Vector3.Distance(item.target.Position, VisualManager.localPlayerPosition);
            m_crowd.Place(item.hud, place, distance);
        }
        m_crowd.Arrange(Time.Delta);
    }
}
