using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Tells beginners what things in the scene are good for.</summary>
public sealed class SimpleHudTipManager : Component, IPreloadHandle
{
    readonly BattleObjects<Item> m_Items = new(static item => item.simObjType == SimObjectType.item && IsShowTip((string)item.QueryAttr(Attr.itemKey)) ? new(item) : null);
    Canvas m_canvas = null!;

    /// <summary>A scene without it shows no tips.</summary>
    public SimpleHudTipDatabase? database;

    public float Progress { get; private set; }

    sealed class Item(ClientObject item)
    {
        public readonly string textKey = SimpleHudTipDatabase.GetTextKey((string)item.QueryAttr(Attr.itemKey));
        public readonly Vector3 position = UtilFunc.ToVector3(item.position);

        /// <summary>None while the thing has no model.</summary>
        public Node? instance;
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
        item.instance = tip;
        Place(item);
    }

    static void CloseHudTip(Item item)
    {
        if (item.instance) item.instance.Active = false;
        item.instance = null;
    }

    protected override void OnAfterFrame()
    {
        foreach (var (_, item) in m_Items) Place(item);
    }

    void Place(Item item)
    {
        if (!item.instance || CameraManager.camera is not { } camera) return;
        var seen = camera.WorldToScreen(item.position + database!.offset);
        if (m_canvas.rect.ScreenToLocal(new(seen.X, seen.Y), out var place)) item.instance.LocalPosition = new(place, 0);
    }
}
