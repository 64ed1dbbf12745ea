/*
 * Queues requests for floating texts and plays them on pooled nodes. Messages from the simulation
 * arrive in OnBalloon and OnUIBalloon, other callers use the Create methods, and all end as a
 * CreateItem in m_createItems. OnFrame begins one of these through Begin, then moves each running
 * text in m_flowTexts by the animation that its node's name selects, and switches it off when its
 * life is over. Preload fills the pool beforehand.
 */
using System.Globalization;
using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>
/// Lets numbers and short words float up in the scene. Each kind has a template and an animation in its database. At most one
/// text begins in a frame.
/// </summary>
public sealed class FlowTextManager : Component, IPreloadHandle
{
    /// <summary>Over the feet of the model.</summary>
    const float BalloonHeight = 400;

    static FlowTextManager? s_current;

    readonly record struct CreateItem(string key, string text, Vector3 position, Node? bindPoint, Node? model = null);

    public FlowTextDatabase? database;

    readonly Queue<CreateItem> m_createItems = [];
    readonly List<FlowText> m_flowTexts = [];

    /// <summary>None outside battles.</summary>
    public static FlowTextManager? current => s_current ? s_current : null;

    public float Progress { get; private set; }
    public int runningFlowTextCount => m_flowTexts.Count;

    protected override void OnCreated()
    {
        if (database == null)
        {
            Enabled = false;
            return;
        }
        s_current = this;
        NetBattleManager.Instance.StartBattleEvent += OnBattleStart;
        if (SimClientManager.Instance is { } battle)
        {
            battle.onStop += OnClear;
            battle.onPause += OnClear;
        }
        // After a new start of the program the battle is often there before its scene.
        OnBattleStart();
        Register();
    }

    protected override void OnDestroyed()
    {
        // Without a database OnCreated subscribed to nothing, so there is nothing to take back.
        if (!Application.IsRunning || database == null) return;
        NetBattleManager.Instance.StartBattleEvent -= OnBattleStart;
        SimClientNetManager.Instance.RemoveCustomCallback(SimCustomID.sendBalloon, OnBalloon);
        SimClientNetManager.Instance.RemoveCustomCallback(SimCustomID.sendUIBalloon, OnUIBalloon);
    }

    void OnBattleStart()
    {
        SimClientNetManager.Instance.AddCustomCallback(SimCustomID.sendBalloon, OnBalloon);
        SimClientNetManager.Instance.AddCustomCallback(SimCustomID.sendUIBalloon, OnUIBalloon);
    }

    public void Register() => PreloadManager.Add(this);

    public Steps Preload()
    {
        // Makes the keys known to the pool before PreCreate asks for them.
        database!.OnAdd();
        Progress = 0;
        for (var i = 0; i < database.items.Length; i++)
        {
            var item = database.items[i];
            if (!item.prefab) continue;
            ObjectPoolDatabase.PreCreate(item.key, item.count);
            // Spreads the work, one kind at a time. With four kinds Progress goes through 0, 0.25,
            // 0.5 and 0.75, and reaches 1 only after the loop.
            yield return null;
            Progress = (float)i / database.items.Length;
        }
        Progress = 1;
    }

    // ---- what the simulation says

    public void OnBalloon(VarList args)
    {
        // The message holds the type at 0, the player at 1, the target at 2 and, for kinds with a
        // number, the value at 3. It is dropped when either object is not found here.
        if (SimClient.Instance is not { } client || FindObject(client, args, 1) is not { } player || FindObject(client, args, 2) is not { } target || IsHidden(target, player, client)) return;
        var type = (BalloonType)args.GetInt16(0);
        var hasValue = type is BalloonType.damage or BalloonType.addhp or BalloonType.critical or BalloonType.absorb or BalloonType.absorbcritital;
        // Players only see their own numbers.
        if (!hasValue || player == client.mainPlayer) Create(target.visualID, type, hasValue ? args.GetInt32(3) : null);
    }

    static ClientObject? FindObject(SimClient client, VarList args, int index) => client.clientObjFactory.GetClientObjectBySimObjId(args.GetObject(index));

    /// <summary>A text would give away where an enemy hides.</summary>
    static bool IsHidden(ClientObject target, ClientObject player, SimClient client)
    {
        // Only enemies of the main player can be hidden. Grass is compared with the player named
        // in the message: a target in grass 4 is shown if that player is in 4 too, and hidden if
        // he is elsewhere. A target with grassId -1 is not hidden by grass.
        if (SimClientManager.IsCantInvisible(target) || !SimRelationManager.Check(client.mainPlayer, target, RelationType.Enemy)) return false;
        var grass = (int)target.QueryAttr(Attr.grassId);
        return (int)target.QueryAttr(Attr.invisible) > 0 || (grass != -1 && grass != (int)player.QueryAttr(Attr.grassId));
    }

    public void OnUIBalloon(VarList args)
    {
        // Takes the name of the element, the type and the number, in this order. An element that
        // is not found drops the message.
        if (RuntimeUIManager.GetUIComponent(args.GetString(0)) is { } element)
            Create(((BalloonType)args.GetInt16(1)).ToString(), "+" + args.GetInt32(2).ToString(CultureInfo.InvariantCulture), element.Node.Position);
    }

    // ---- what others ask for

    /// <summary>Over a model.</summary>
    public void Create(int id, BalloonType balloonType, int? value = null)
    {
        // Numbers get a sign by kind: 120 becomes "-120" for damage, "+120" for addhp and "120"
        // for critical. Without a value the text stays empty, and FlowText.Play then leaves the
        // template's words.
        if (VisualManager.GetGameObject(id) is not { } model) return;
        var sign = balloonType switch
        {
            BalloonType.damage or BalloonType.absorb => "-",
            BalloonType.addhp => "+",
            _ => "",
        };
        var (key, position) = (balloonType.ToString(), model.Position + new Vector3(0, BalloonHeight, 0));
        // Only words are checked for repeats; two hits with the same number both show. What is out
        // of view now is dropped, not kept for later.
        if ((value == null && IsSaid(key, model)) || !VisualManager.CheckInView(position, 0)) return;
        m_createItems.Enqueue(new(key, value is { } number ? sign + number.ToString(CultureInfo.InvariantCulture) : "", position, null, model));
    }

    /// <summary>Who is stunned by three at once is stunned: the word over him would only cover itself.</summary>
    bool IsSaid(string key, Node model)
    {
        // The queue has to be searched as well as the running texts, because a word may wait there
        // for several frames before it begins.
        foreach (var item in m_createItems)
            if (item.key == key && item.model == model) return true;
        foreach (var text in m_flowTexts)
            if (text && text.Node.Name == key && text.model == model) return true;
        return false;
    }

    public void Create(string key, string text, Vector3 position)
    {
        if (VisualManager.CheckInView(position, 0)) AddFlowText(key, text, position, null);
    }

    public void Create(string key, string text, Node? bindPoint)
    {
        // The position is only where the text starts; afterwards its animation keeps it at
        // bindPoint for as long as that node exists.
        if (bindPoint) AddFlowText(key, text, bindPoint!.Position, bindPoint);
    }

    /// <summary>
    /// Checks neither view nor repeats; that is left to the callers.
    /// </summary>
    public void AddFlowText(string key, string text, Vector3 position, Node? bindPoint) => m_createItems.Enqueue(new(key, text, position, bindPoint));

    public Node? GetFlowText(string key, Vector3 position) => database?.GetFlowText(key, position);

    public FlowTextAnimation? GetAnimation(string key) => database?.GetAnimation(key);

    // ---- the work

    protected override void OnFrame()
    {
        // Begins before the loop, so a new text gets its rotation and first movement in the same
        // frame.
        if (m_createItems.TryDequeue(out var item)) Begin(item);
        var rotation = CameraManager.camera?.Node.Rotation ?? Quaternion.Identity;
        // Runs backwards because RemoveAt shifts the later entries down, and these have been
        // handled already.
        for (var i = m_flowTexts.Count - 1; i >= 0; i--)
        {
            var text = m_flowTexts[i];
            // A text also ends here when its node is gone or no animation has its name.
            if (text && GetAnimation(text.Node.Name)?.Update(text, rotation, Time.Delta) == true) continue;
            if (text) text.Node.Active = false;
            m_flowTexts.RemoveAt(i);
        }
    }

    /// <summary>
    /// Sets the bind point, the model and the age anew, even to null, so that an instance used
    /// before does not stick to its last node or end too early. An instance without a FlowText is
    /// switched off again.
    /// </summary>
    void Begin(CreateItem item)
    {
        if (GetFlowText(item.key, item.position) is not { } instance) return;
        if (instance.Get<FlowText>() is not { } text)
        {
            instance.Active = false;
            return;
        }
        (text.bindPoint, text.model) = (item.bindPoint, item.model);
        text.Play(item.text, item.position);
        m_flowTexts.Add(text);
    }

    void OnClear()
    {
        // Waiting requests go too, or they would appear one by one after the stop or pause, long
        // after their cause.
        m_createItems.Clear();
        foreach (var text in m_flowTexts)
            if (text) text.Node.Active = false;
        m_flowTexts.Clear();
    }
}
