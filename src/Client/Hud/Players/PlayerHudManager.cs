/*
 * Follows the battle's players through m_items, whose callbacks keep the HUDs current: an added
 * player enters the ranking, a model brings a HUD from the pool, and a changed attribute is pushed
 * into it. Each frame the HUDs that may be seen are projected onto the canvas and handed to the
 * crowd, which then arranges them together. Changes of the ranking come back as lists of ids, and
 * RefreshSigns asks the ranking anew for each of them.
 */
using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Keeps a <see cref="PlayerHud"/> over every player's model, and shows who is the best.</summary>
public sealed partial class PlayerHudManager : WorldSystem
{
    const string PoolKey = "player_hud", LevelUpPlayable = "effects_cj_shengji";

    /// <summary>Smaller gains of score would fly up all the time.</summary>
    const int LeastShownGain = 100;

    readonly ClientObjectRank m_MvpRank = new();
    /// <summary>
    /// Only players yield an item; for other objects the factory returns null.
    /// </summary>
    readonly BattleObjects<Item> m_items = new(static player => player.simObjType == SimObjectType.player ? new(player) : null);
    readonly PlayerHudCrowd m_crowd = new();
    Canvas m_canvas = null!;
    bool m_firstAdd = true;

    public static PlayerHudManager? current => World.GetCurrentSystem<PlayerHudManager>();

    public override void OnCreate()
    {
        enabled = ready = true;
        updateType = UpdateType.AfterFrame;
        m_canvas = WindowDatabase.CreateCanvasInScene("Hud Canvas", 100);
        m_canvas.sortingLayer = SortingLayer.underole;
        m_canvas.touchable = false;
        // Handlers are set before Follow, so that none is missing once players are followed.
        m_items.OnAdd = OnAdd;
        m_items.OnModel = SetModel;
        m_items.OnRemove = OnRemove;
        m_items.On(OnLevelChanged, Attr.playerLevel);
        m_items.On(static (item, _) => item.PushLevel(), Attr.playerExp);
        m_items.On(static (item, _) => item.PushHp(), Attr.hp, Attr.maxHp, Attr.shield);
        m_items.On(OnScoreChanged, Attr.score);
        // A kill or an assist raises the rating, so comparing the player with the present best is
        // enough. A death lowers it, and when it is the best who died, all must be sorted again:
        // with 4 kills and 1 assist, a second death takes him from 700 / 2 = 350 to 700 / 3 = 233.
        m_items.On((item, _) => RefreshSigns(m_MvpRank.Up(item.clientObject)), Attr.killCount, Attr.assist);
        m_items.On((item, _) => RefreshSigns(m_MvpRank.Down(item.clientObject)), Attr.deathCount);
        m_items.On(static (item, change) => item.hud?.Alive = (bool)change.newValue, Attr.alive);
        m_items.Follow();
    }

    public override void OnDestroy()
    {
        // Following ends before the canvas goes, because SetModel puts HUDs under its node.
        m_items.Leave();
        m_canvas.Node.Destroy();
    }

    public Item? GetItem(int visualId) => m_items.Find(visualId);

    void OnAdd(Item item)
    {
        if (m_firstAdd)
        {
            m_firstAdd = false;
            // Read once, with the first player. Without a configuration for the match type it is
            // 0, so the ranking needs no waiting.
            m_MvpRank.startTime = MatchFightConfig.GetConfig(GameManager.Instance.matchType.ToString())?.mvpStartTime ?? 0;
        }
        m_MvpRank.Add(item.clientObject);
    }

    void OnRemove(Item item)
    {
        item.Drop();
        m_MvpRank.Remove(item.clientObject);
    }

    void SetModel(Item item, Node? model)
    {
        // The former HUD is let go first, also when the new model is null. The player then has no
        // HUD but stays in the ranking.
        item.Drop();
        if (!model || ObjectPoolDatabase.Pop(PoolKey, m_canvas.Node)?.Get<PlayerHud>() is not { } hud) return;
        var player = item.clientObject;
        hud.objectType = ObjectTypeManager.GetObjectType(player);
        hud.matchType = GameManager.Instance.matchType;
        hud.selfCamp = (int)player.QueryAttr(Attr.camp);
        hud.playerName = (string)player.QueryAttr(Attr.name);
        hud.RefreshColor();
        hud.maxLevel = PlayerUpgradeDatabase.GetMaxLevel();
        // Hidden until UpdateHudPosition decides, because it has no place yet.
        hud.Visible = false;
        hud.Alive = (bool)player.QueryAttr(Attr.alive);
        (item.hud, item.target) = (hud, model);
        // Its body came before anybody knew whose it is.
        if (model.GetBelow<PointList>()?.FindPointTransform(PointType.Hud) is { } place) item.offset = place.LocalPosition;
        // The pushes write to item.hud, so they must follow its assignment. They make up for
        // changes that came while there was no HUD.
        item.PushLevel();
        item.PushHp();
        hud.Mvp = m_MvpRank.IsFirst(player);
    }

    /// <summary>Another model of the player may be higher. The place is its HUD point, seen from its root.</summary>
    public void ResetHudPosition(Node model, Vector3 localPosition) => GetItem(VisualManager.GetVisualID(model.Id))?.offset = localPosition;

    // ---- what changes

    static void OnLevelChanged(Item item, AttrCallbackPara change)
    {
        // The effect needs a model and a real rise, but the numbers are pushed either way, since
        // the experience needed depends on the level.
        if (item.target && (int)change.newValue > (int)change.oldValue) PlayablePlayMessage.Play(item.target, LevelUpPlayable);
        item.PushLevel();
    }

    /// <summary>Players only see their own gains.</summary>
    static void OnScoreChanged(Item item, AttrCallbackPara change)
    {
        // From 250 to 349 the gain is 99 and nothing is shown; from 250 to 350 it is 100 and flies
        // up.
        var gain = (int)change.newValue - (int)change.oldValue;
        if (gain >= LeastShownGain && item.target is { } target && item.clientObject.visualID == VisualManager.localPlayerID)
            FlowTextManager.current?.Create("addscore", TextManager.GetText("addScoreFlowText", gain), target.Position + item.offset);
    }

    /// <summary>
    /// The ids may repeat, and may be null where nobody was the best before. Those without an item
    /// are skipped, and a repeated one only gets the same answer twice.
    /// </summary>
    void RefreshSigns(List<ObjectID> players)
    {
        foreach (var id in players)
            if (m_items.Find(id) is { } item) item.hud?.Mvp = m_MvpRank.IsFirst(item.clientObject);
    }

    // ---- each frame

    public override void OnUpdate()
    {
        UpdateHudPosition();
        // Makes the first choice once the start time has come, and a new one after all had left.
        // In between, the attribute handlers keep it up to date.
        if (!m_MvpRank.hasFirst && m_MvpRank.hasStarted) RefreshSigns(m_MvpRank.SortKdi());
    }

    void UpdateHudPosition()
    {
        if (CameraManager.camera is not { } camera) return;
        foreach (var (id, item) in m_items)
        {
            if (!item.hud || !item.target || !item.target.ActiveInTree) continue;
            item.hud.Visible = VisualManager.QueryObjectVisible(id);
            // HUDs of hidden or dead players are not handed to the crowd in this frame.
            if (!item.hud.Visible || !item.hud.Alive) continue;
            // It stays upright before its own camera: leaning with the battle's, it would be half as high.
            if (!ToCanvas(camera, item.target.Position + item.offset, out var place)) continue;
            // Players see their own before all others.
            var distance = id == VisualManager.localPlayerID ? float.MinValue : Vector3.Distance(item.target.Position, VisualManager.localPlayerPosition);
            m_crowd.Place(item.hud, place, distance);
        }
        m_crowd.Arrange(Time.Delta);
    }

    bool ToCanvas(Camera camera, Vector3 point, out Vector2 place)
    {
        var seen = camera.WorldToScreen(point);
        return m_canvas.rect.ScreenToLocal(new(seen.X, seen.Y), out place);
    }

    /// <summary>Whether a player's name is to be read before a thing of the scene. The size is that in the window.</summary>
    public bool HasName(Camera camera, Vector3 point, Vector2 size) => ToCanvas(camera, point, out var place) && m_crowd.HasName(place, size);
}
