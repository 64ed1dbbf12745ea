using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Shows the flag of each camp where it lies or on who carries it. Only in the camp mode.</summary>
public sealed class FlagManager : Component, IPreloadHandle
{
    static FlagManager? s_current;

    readonly BattleObjects<Component> m_components = new(static player => player.simObjType == SimObjectType.player ? new(player) : null);
    readonly BattleObjects<ClientObject> m_items = new(static item => item.simObjType == SimObjectType.item && (int)item.QueryAttr(Attr.isCampFlag) >= 1 ? item : null);
    FlagInstance? m_blueFlagInstance, m_redFlagInstance;

    public FlagDatabase? data;

    /// <summary>None outside battles of two camps.</summary>
    public static FlagManager? current => s_current ? s_current : null;

    public float Progress { get; private set; }

    /// <summary>A player who may come to carry the flag.</summary>
    public sealed class Component(ClientObject clientObject)
    {
        public readonly ClientObject clientObject = clientObject;

        public bool canOccupyFloor => (int)clientObject.QueryAttr(Attr.canOccupyFloor) > 0;
    }

    /// <summary>The flag of one camp, and what points at it when it is out of sight.</summary>
    sealed class FlagInstance(Node model, string key)
    {
        /// <summary>The pole stands beside its bearer, never before the face.</summary>
        static readonly Vector3 Beside = new(52, 70, 40);

        /// <summary>The thing that lies about, or who carries it.</summary>
        public ClientObject? clientObject;

        int m_indicatorId = IndicatorManager.ERROR_ID;

        public bool have
        {
            get;
            set
            {
                if (value == field) return;
                field = value;
                if (value) m_indicatorId = IndicatorManager.current?.Add(key) ?? IndicatorManager.ERROR_ID;
                else IndicatorManager.current?.Remove(m_indicatorId);
            }
        }

        /// <summary>It follows the simulation: who is out of sight has no model.</summary>
        public void Point()
        {
            if (have) IndicatorManager.current?.SetPosition(m_indicatorId, UtilFunc.ToVector3(clientObject!.position));
        }

        public void Update()
        {
            var holder = have ? VisualManager.GetGameObject(clientObject!.visualID) : null;
            model.Active = holder && holder.ActiveInTree;
            if (model.Active) model.Position = holder!.Position + (clientObject!.simObjType == SimObjectType.player ? Beside : default);
        }
    }

    protected override void OnCreated()
    {
        if (data == null || GameManager.Instance.matchType != BattleType.VantriCamp)
        {
            Enabled = false;
            return;
        }
        s_current = this;
        m_blueFlagInstance = Make(data.blueFlag, "blueFlag");
        m_redFlagInstance = Make(data.redFlag, "redFlag");
        // A player may carry the flag already when this client comes late or has caught up.
        m_components.OnAdd = bearer =>
        {
            if (bearer.canOccupyFloor) SetFlag(bearer.clientObject, true);
        };
        m_components.On(OnCanOccupyFloorCallback, Attr.canOccupyFloor);
        m_components.OnRemove = bearer => SetFlag(bearer.clientObject, false);
        m_components.Follow();
        m_items.OnAdd = item =>
        {
            SetFlag(item, true);
            if (CampOf(item) == CampType.Red) PlayerPraiseTimeLine(item);
        };
        m_items.On((item, _) =>
        {
            SetFlag(item, true);
            PlayerPraiseTimeLine(item);
        }, Attr.camp);
        m_items.OnRemove = item => SetFlag(item, false);
        m_items.Follow();
        Register();
    }

    static FlagInstance Make(Node? template, string key) => new(template is null ? new("flag") : template.Clone(null), key);

    protected override void OnDestroyed()
    {
        m_components.Leave();
        m_items.Leave();
    }

    public void Register() => PreloadManager.Add(this);

    public Steps Preload()
    {
        foreach (var effect in (ReadOnlySpan<Node?>)[data!.blueDropPrefab, data.redDropPrefab])
            if (effect) SimpleEffectDatabase.AddPrefab(effect.Name, effect);
        Progress = 1;
        yield break;
    }

    /// <summary>Whether the player with this number in the view carries a flag.</summary>
    public bool QueryHasFlag(int id) => m_components.Find(id)?.canOccupyFloor == true;

    static CampType CampOf(ClientObject obj) => (CampType)(int)obj.QueryAttr(Attr.camp);

    /// <summary>Who loses the flag takes it away only if it was seen there: it may lie on the ground already.</summary>
    void SetFlag(ClientObject obj, bool isHave)
    {
        var flag = CampOf(obj) switch { CampType.Blue => m_blueFlagInstance, CampType.Red => m_redFlagInstance, _ => null };
        if (flag is null || (!isHave && flag.clientObject != obj)) return;
        (flag.have, flag.clientObject) = (isHave, obj);
    }

    void OnCanOccupyFloorCallback(Component bearer, AttrCallbackPara change)
    {
        SetFlag(bearer.clientObject, bearer.canOccupyFloor);
        PlayableDirectorManager.Play(bearer.canOccupyFloor ? data!.getFlagPlayable : data!.lostFlagPlayable);
    }

    void PlayerPraiseTimeLine(ClientObject item)
    {
        var effect = CampOf(item) switch { CampType.Blue => data!.blueDropPrefab, CampType.Red => data!.redDropPrefab, _ => null };
        if (effect) SimpleEffectManager.current?.CreateSceneEffect(effect.Name, UtilFunc.ToVector3(item.position));
    }

    protected override void OnFixedStep()
    {
        m_blueFlagInstance!.Point();
        m_redFlagInstance!.Point();
    }

    protected override void OnAfterFrame()
    {
        m_blueFlagInstance!.Update();
        m_redFlagInstance!.Update();
    }
}
