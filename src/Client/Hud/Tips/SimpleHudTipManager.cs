using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Tells beginners what things in the scene are good for. Where tips would cover each other, only the nearest is seen.</summary>
public sealed class SimpleHudTipManager : Component, IPreloadHandle
{
    readonly BattleObjects<Item> m_Items = new(static item => item.simObjType == SimObjectType.item && IsShowTip((string)item.QueryAttr(Attr.itemKey)) ? new(item) : null);
    readonly List<Item> m_nearest = [];
    Canvas m_canvas = null!;
    HudRoom m_room = null!;

    /// <summary>In the canvas' units: a tip that is seen stays before others that are hardly nearer.</summary>
    const float NearerMargin = 40;
    const float FadeRate = 12;

    /// <summary>A scene without it shows no tips.</summary>
    public SimpleHudTipDatabase? database;

    public float Progress { get; private set; }

    sealed class Item(ClientObject item)
    {
        public readonly string textKey = SimpleHudTipDatabase.GetTextKey((string)item.QueryAttr(Attr.itemKey));
        public readonly Vector3 position = UtilFunc.ToVector3(item.position);

        /// <summary>None while the thing has no model.</summary>
        public Node? instance;
        public Fade? fade;
        public bool hasRoom;

        /// <summary>From the middle of the picture, where the player is.</summary>
        public float distance;

        /// <summary>The thing's own height on the canvas.</summary>
        public float bottom;
    }

    protected override void OnCreated()
    {
        if (database == null)
        {
            Enabled = false;
            return;
        }
        m_canvas = WindowDatabase.CreateCanvasInScene("TipsHudCanvas", 99);
        m_canvas.sortingLayer = SortingLayer.underole;
        m_canvas.touchable = false;
        m_room = new(m_canvas);
        m_Items.OnModel = SetModel;
        m_Items.OnRemove = static item => CloseHudTip(item);
        m_Items.Follow();
        SimClientManager.Instance?.onStop += m_Items.Clear;
        Register();
    }

    protected override void OnDestroyed() => m_Items.Leave();

    public void Register() => PreloadManager.Add(this);

    public Steps Preload()
    {
        database!.OnAdd();
        Progress = 1;
        yield break;
    }

    /// <summary>Whether the thing is worth a tip, and the player new to this kind of battle.</summary>
    public static bool IsShowTip(string itemKey)
    {
        var battleType = GameManager.Instance.matchType.ToString();
        return SimpleHudTipDatabase.GetItemIsShow(itemKey) && UtilFunc.GetPlayerBattleCount(battleType) < MatchFightConfig.GetConfig(battleType)?.itemTipScene;
    }

    void SetModel(Item item, Node? model)
    {
        CloseHudTip(item);
        if (!model || ObjectPoolDatabase.Pop(nameof(SimpleHudType.Item), m_canvas.Node) is not { } tip) return;
        tip.GetBelow<Label>()?.text = TextManager.GetText(item.textKey);
        (item.instance, item.fade, item.hasRoom) = (tip, tip.Get<Fade>(), false);
        item.fade?.alpha = 0;
    }

    static void CloseHudTip(Item item)
    {
        if (item.instance) item.instance.Active = false;
        item.instance = null;
    }

    protected override void OnAfterFrame()
    {
        if (CameraManager.camera is not { } camera) return;
        m_nearest.Clear();
        foreach (var (_, item) in m_Items)
            if (item.instance && Place(item, camera)) m_nearest.Add(item);
        if (m_nearest.Count == 0) return;
        m_nearest.Sort(static (a, b) => a.distance.CompareTo(b.distance));
        m_room.Begin();
        foreach (var item in m_nearest)
        {
            // With the thing: a tip that covered it would be pointed at in its place.
            var tip = item.instance!.Get<Rect>()!.BoundsIn(m_canvas.rect);
            item.hasRoom = m_room.Take(tip with { Y = item.bottom, Height = tip.Top - item.bottom });
            item.fade?.alpha = float.Lerp(item.fade.alpha, item.hasRoom ? 1 : 0, 1 - MathF.Exp(-Time.Delta * FadeRate));
        }
    }

    bool Place(Item item, Camera camera)
    {
        if (!FindOnCanvas(item.position + database!.offset, camera, out var place) || !FindOnCanvas(item.position, camera, out var thing)) return false;
        item.instance!.LocalPosition = new(place, 0);
        item.distance = place.Length() - (item.hasRoom ? NearerMargin : 0);
        item.bottom = thing.Y;
        return true;
    }

    bool FindOnCanvas(Vector3 position, Camera camera, out Vector2 place)
    {
        var seen = camera.WorldToScreen(position);
        return m_canvas.rect.ScreenToLocal(new(seen.X, seen.Y), out place);
    }
}
