/*
 * Lends health bars from a pool to the models of NPCs and keeps them up to date. Preload first
 * hands the HUDs of the database to the pool. BattleObjects then makes an Item for each NPC and
 * reports its model, its removal and changes of its attributes, which the Item passes on to its
 * HUD. After each frame the HUDs are turned to the camera and faded where they would cover a
 * player's name.
 */
using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Hangs health bars over the models of NPCs.</summary>
public sealed class NpcHudManager : Component, IPreloadHandle
{
    readonly BattleObjects<Item> m_items = new(static npc => IsNpc(npc.logicType) ? new(npc) : null);

    /// <summary>Of a HUD in the window, about.</summary>
    static readonly Vector2 SeenSize = new(64, 13);

    const float FaintAlpha = 0.3f, FadeRate = 12;

    public NpcHudDatabase? database;

    public float Progress { get; private set; }

    public sealed class Item(ClientObject npc)
    {
        public readonly string key = (string)npc.QueryAttr(Attr.itemKey);
        public readonly ClientObject clientObject = npc;

        /// <summary>None while there is no model.</summary>
        public NpcHud? hud;

        public void Refresh() => hud?.Refresh((int)clientObject.QueryAttr(Attr.hp), (int)clientObject.QueryAttr(Attr.maxHp));

        public void RefreshColor()
        {
            // The colour can depend on the relation to the main player; while there is none, the
            // bar keeps the colour it has.
            if (SimClient.Instance?.mainPlayer != null) hud?.SetColorByCamp(clientObject);
        }

        public void DropHud()
        {
            // The node is lent by the pool, so it is switched off and let go, not destroyed.
            if (hud) hud.Node.Active = false;
            hud = null;
        }
    }

    protected override void OnCreated()
    {
        if (database == null)
        {
            Enabled = false;
            return;
        }
        // The callbacks are set before Follow, so that they are in place for whatever it reports.
        m_items.OnModel = SetModel;
        m_items.OnRemove = static item => item.DropHud();
        m_items.On(static (item, _) => item.Refresh(), Attr.hp, Attr.maxHp);
        m_items.On(static (item, _) => item.RefreshColor(), Attr.camp);
        m_items.Follow();
        Register();
    }

    protected override void OnDestroyed() => m_items.Leave();

    public void Register() => PreloadManager.Add(this);

    public Steps Preload()
    {
        database!.OnAdd();
        Progress = 1;
        yield break;
    }

    public static bool IsNpc(string logicType) => logicType == LogicType.liveItem;

    public Item? GetItem(int visualId) => m_items.Find(visualId);

    public NpcHudDatabase.NpcHudConfig? GetConfig(string key) => database?.GetConfig(GameManager.Instance.matchType, key);

    void SetModel(Item item, Node? model)
    {
        // Comes first so that an NPC that loses or changes its model never keeps the HUD of the
        // old one.
        item.DropHud();
        if (!model || GetConfig(item.key) is not { } config || ObjectPoolDatabase.Pop(config.poolKey, model) is not { } hud) return;
        hud.LocalPosition = config.hudOffset;
        item.hud = hud.Get<NpcHud>();
        // A HUD from the pool knows nothing of this NPC, and the attribute callbacks only tell of
        // changes, so the present values are set by hand.
        item.Refresh();
        item.RefreshColor();
    }

    protected override void OnAfterFrame()
    {
        if (CameraManager.camera is not { } camera) return;
        foreach (var (_, item) in m_items)
        {
            if (!item.hud) continue;
            item.hud.Node.Rotation = camera.Node.Rotation;
            if (item.hud.fade is not { } fade) continue;
            var isBehindName = PlayerHudManager.current?.HasName(camera, item.hud.Node.Position, SeenSize) == true;
            // The exponential makes the fade equally fast at any frame rate: at 60 frames a second
            // each covers about 18 percent of what is left.
            fade.alpha = float.Lerp(fade.alpha, isBehindName ? FaintAlpha : 1, 1 - MathF.Exp(-Time.Delta * FadeRate));
        }
    }
}
