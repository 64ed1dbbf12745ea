/*
 * Draws the small map through a second camera that looks straight down and renders into one static
 * texture, which MapWindow shows. OnCreated sets up the camera, then has m_items follow the
 * players: ShowMark takes a pooled PlayerMapShow for a new one, and a later callback hands over
 * the model. From then on OnFixedStep moves, shows or hides each mark by that model. The window
 * opens when the battle starts or resumes and closes when it stops or pauses, while the camera and
 * marks last as long as this component.
 */
using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Sees the battle from above, with a mark for every player that the local one can see.</summary>
public sealed class MapShowManager : Component
{
    const string PoolKey = "player_map";

    /// <summary>Of the local player: over all others.</summary>
    const int TopLayer = 100;

    /// <summary>Marks float over the models.</summary>
    static readonly Vector3 Above = new(0, 100, 0);

    static Texture? m_MapRenderTexture;

    /// <summary>
    /// Answers null for whatever is not a player. The visualID becomes the item's id, by which
    /// visibility, life, angle and flag are all queried later.
    /// </summary>
    readonly BattleObjects<Item> m_items = new(static player => player.simObjType == SimObjectType.player ? new(player.visualID, player) : null);
    Camera m_mapCamera = null!;

    static MapShowManager() => Application.Ended += static () => m_MapRenderTexture = null;

    public Vector2 mapMinSize = new(320, 320), mapMaxSize = new(420, 420), mapRenderTextureSize = new(600, 600);
    public Area uvRect = new(0, 0, 1, 1);
    public Vector3 mapCameraPosition = new(0, 63, 1784);

    /// <summary>Half the height of what it sees.</summary>
    public float mapCameraSize = 5073;
    public Color mapBackgroundColor = new(0, 0, 0, 0.8f);

    public sealed class Item(int id, ClientObject clientObject)
    {
        public readonly int id = id;
        public readonly ClientObject clientObject = clientObject;

        /// <summary>None until the player has a model.</summary>
        public Node? target;
        /// <summary>
        /// Stays null when the pool yields no usable mark; OnFixedStep then passes over the player.
        /// </summary>
        public PlayerMapShow? mapShow;
    }

    /// <summary>One for the whole run.</summary>
    public static Texture GetMapRenderTexture(Vector2 size) => m_MapRenderTexture ??= new((int)size.X, (int)size.Y) { Name = "map" };

    protected override void OnCreated()
    {
        m_mapCamera = new Node("MapCamera").Add(new Camera
        {
            Layers = LayerMask.Of(Layer.Map, Layer.FloorMap),
            Depth = 3,
            HalfHeight = mapCameraSize,
            ClearColor = mapBackgroundColor,
            Target = GetMapRenderTexture(mapRenderTextureSize),
            Near = 0.1f,
            Far = 1000,
        });
        m_mapCamera.Node.Position = mapCameraPosition;
        m_mapCamera.Node.LocalAngles = new(90, 0, 0);
        // The handlers are in place before Follow is called, so that no player it reports is
        // missed.
        m_items.OnAdd = ShowMark;
        m_items.OnModel = static (item, model) => item.target = model;
        m_items.OnRemove = static item =>
        {
            // The mark came from a pool, so its node is switched off and not destroyed.
            if (item.mapShow) item.mapShow.Node.Active = false;
        };
        m_items.Follow();
        // Without a battle the camera and marks still work, but nothing here opens the window.
        if (SimClientManager.Instance is not { } battle) return;
        battle.onStart += ShowWindow;
        battle.onResume += ShowWindow;
        battle.onStop += Close;
        battle.onPause += Close;
    }

    protected override void OnDestroyed()
    {
        m_mapCamera.Node.Destroy();
        m_items.Leave();
    }

    /// <summary>
    /// The window gets the very texture the camera draws into. Its size counts only in the first
    /// call that creates it; later calls return the same texture whatever they ask for.
    /// </summary>
    void ShowWindow() => WindowDatabase.ShowWindow<MapWindow>(window => window.Refresh(uvRect, mapMinSize, mapMaxSize, GetMapRenderTexture(mapRenderTextureSize)));

    static void Close() => WindowDatabase.CloseWindow<MapWindow>();

    static void ShowMark(Item item)
    {
        var player = item.clientObject;
        if (ObjectPoolDatabase.Pop(PoolKey, UtilFunc.ToVector3(player.position)) is not { } node || node.Get<PlayerMapShow>() is not { } mark) return;
        item.mapShow = mark;
        // Hero 0 and skin 1 stand in when there is no room info; relation, camp and border are
        // then left as the mark has them.
        var (layer, hero, skin) = ((int)player.QueryAttr(Attr.index), 0, 1);
        if (NetBattleInfo.Instance.battleRoomInfo != null)
        {
            (hero, skin) = ((int)player.QueryAttr(Attr.heroIndex), (int)player.QueryAttr(Attr.skinIndex));
            var isSelf = SimRelationManager.GetRelationToLocalPlayer(player) == RelationType.Self;
            // Both relation and camp are handed over, and the mark takes its colour from just one
            // of them, depending on the match type.
            mark.relationType = ObjectTypeManager.GetObjectType(player);
            mark.camp = (int)player.QueryAttr(Attr.camp);
            if (isSelf) mark.SetBorderShow();
            else mark.SetNoSelfBorderShow();
            if (isSelf) layer = TopLayer;
        }
        mark.Layer = layer;
        mark.icon = RoleIconDatabase.GetHeadIcon(hero, skin);
        mark.Visible = GetMapShowVisible(item.id, node.Position);
    }

    /// <summary>
    /// The local player always shows. Others must be visible, within the view range without any
    /// margin, and not known to be dead: with no AliveManager the query gives null, which passes.
    /// </summary>
    public static bool GetMapShowVisible(int id, Vector3 position) => id == VisualManager.localPlayerID
        || (VisualManager.QueryObjectVisible(id) && AliveManager.current?.QueryAlive(id) != false && VisualManager.CheckInView(position, 0));

    protected override void OnFixedStep()
    {
        foreach (var (id, item) in m_items)
        {
            if (!item.mapShow) continue;
            var mark = item.mapShow;
            if (!item.target || !item.target.ActiveInTree)
            {
                mark.Visible = false;
                continue;
            }
            // The position is set first because the visibility check uses it.
            mark.Node.Position = item.target.Position + Above;
            mark.Visible = GetMapShowVisible(id, mark.Node.Position);
            if (mark.Visible) mark.SetAngle(TransformManager.current?.QueryAngle(id, 0) ?? 0);
            // A hidden mark is not asked about its flag, so it keeps its last flag state until it
            // shows again.
            if (mark.Visible && FlagManager.current is { } flags) mark.hasFlag = flags.QueryHasFlag(id);
        }
    }
}
