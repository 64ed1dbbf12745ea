using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Follows the title of the big boss: lets its bearer look like one, and opens the window that counts down to the boss's victory.</summary>
public sealed class BossVisualManage : WorldSystem
{
    readonly BattleObjects<ClientObject> m_players = new(static player => player.simObjType == SimObjectType.player ? player : null);
    ClientObject? m_Scene;

    public static BossVisualManage? current => World.GetCurrentSystem<BossVisualManage>();

    static TimelineAsset? playableAsset => PlayableAssetDatabase.GetPlayable(BossRuntimeData.playableKey);

    public override void OnCreate()
    {
        // Nobody is the boss where all lose but the last.
        if (GameManager.Instance.matchType == BattleType.VantriEscape) return;
        updateType = UpdateType.FixedStep;
        enabled = ready = true;
        m_players.OnModel = OnSetPlayerGameObject;
        m_players.OnRemove = static player => PlayablePlayMessage.Stop(player.visualID, playableAsset);
        m_players.Follow();
        if (SimClientManager.Instance is { } battle)
        {
            battle.sceneCreate += BindDatas;
            battle.onStop += OnStop;
            battle.onPause += Clear;
        }
        // After a new start of the program the battle is often there before its scene.
        if (SimClient.Instance?.scene is { } scene) BindDatas(scene);
    }

    public override void OnDestroy()
    {
        if (!ready) return;
        UnbindDatas();
        m_players.Leave();
        OnExitBoss();
        BossRuntimeData.curState = BossRuntimeData.nextState = BigBossState.HasEnd;
    }

    /// <summary>A battle may end while somebody is the boss: the window must not come back over the results.</summary>
    void OnStop()
    {
        UnbindDatas();
        BossRuntimeData.nextState = BigBossState.HasEnd;
        Clear();
    }

    public void Clear()
    {
        BossRuntimeData.curState = BigBossState.HasEnd;
        OnExitBoss();
        WindowDatabase.CloseWindow<BossMapWindow>();
    }

    // ---- what the scene says

    void BindDatas(ClientObject scene)
    {
        UnbindDatas();
        m_Scene = scene;
        scene.AddAttrCallback(Attr.bigBoss, OnBigBossChanged);
        scene.AddAttrCallback(Attr.bigBossState, OnBigBossStateChanged);
        scene.AddAttrCallback(Attr.bigBossCountDown, OnSetBigBossCountDownTime);
        Refresh();
    }

    void UnbindDatas()
    {
        m_Scene?.RemoveAttrCallback(Attr.bigBoss, OnBigBossChanged);
        m_Scene?.RemoveAttrCallback(Attr.bigBossState, OnBigBossStateChanged);
        m_Scene?.RemoveAttrCallback(Attr.bigBossCountDown, OnSetBigBossCountDownTime);
        m_Scene = null;
    }

    void Refresh()
    {
        BossRuntimeData.nextState = (BigBossState)(int)m_Scene!.QueryAttr(Attr.bigBossState);
        BossRuntimeData.winTime = (int)m_Scene.QueryAttr(Attr.bigBossCountDown) * 0.001f;
        ChangeBigBoss(Find((ObjectID)m_Scene.QueryAttr(Attr.bigBoss)));
    }

    static ClientObject? Find(ObjectID boss) => SimClient.Instance?.clientObjFactory.GetClientObjectBySimObjId(boss);

    void OnBigBossStateChanged(AttrCallbackPara change) => BossRuntimeData.nextState = (BigBossState)(int)change.newValue;

    void OnSetBigBossCountDownTime(AttrCallbackPara change) => BossRuntimeData.winTime = (int)change.newValue * 0.001f;

    void OnBigBossChanged(AttrCallbackPara change) => ChangeBigBoss(Find((ObjectID)change.newValue));

    // ---- who it is

    public void ChangeBigBoss(ClientObject? boss)
    {
        if (boss == null || boss == BossRuntimeData.bossClientObject) return;
        OnExitBoss();
        BossRuntimeData.bossClientObject = boss;
        BossRuntimeData.bossPlayerIcon = RoleIconDatabase.GetHeadIcon((int)boss.QueryAttr(Attr.heroIndex), (int)boss.QueryAttr(Attr.skinIndex));
        // It stays the same while the title goes from hand to hand within a camp.
        BossRuntimeData.startTime = (int)m_Scene!.QueryAttr(Attr.bigBossStartTime) * 0.001f;
        BossRuntimeData.bossPosition = UtilFunc.ToVector3(boss.position);
        OnEnterBoss(VisualManager.GetGameObject(boss.visualID));
    }

    /// <summary>Each new model of the boss gets its looks anew. One that goes may soon be another player's.</summary>
    static void OnSetPlayerGameObject(ClientObject player, Node? model)
    {
        if (player == BossRuntimeData.bossClientObject) OnEnterBoss(model);
    }

    static void OnEnterBoss(Node? model)
    {
        BossRuntimeData.bossGameObject = model;
        PlayablePlayMessage.Play(model, playableAsset);
    }

    static void OnExitBoss()
    {
        PlayablePlayMessage.Stop(BossRuntimeData.bossGameObject, playableAsset);
        BossRuntimeData.Clear();
    }

    // ---- each step

    public override void OnUpdate()
    {
        OnUpdateState();
        if (BossRuntimeData.hasBoss) OnUpdateBoss();
        WindowDatabase.Do<BossMapWindow>(static window => window.OnUpdate());
    }

    static void OnUpdateState()
    {
        if (BossRuntimeData.curState == BossRuntimeData.nextState) return;
        BossRuntimeData.curState = BossRuntimeData.nextState;
        if (BossRuntimeData.curState == BigBossState.HasBegin) WindowDatabase.ShowWindow<BossMapWindow>();
        else if (BossRuntimeData.curState == BigBossState.HasEnd) WindowDatabase.CloseWindow<BossMapWindow>();
    }

    /// <summary>Far away it has no model, and its place comes in steps.</summary>
    static void OnUpdateBoss() => BossRuntimeData.bossPosition = BossRuntimeData.bossGameObject?.Position
        ?? Vector3.Lerp(BossRuntimeData.bossPosition, UtilFunc.ToVector3(BossRuntimeData.bossClientObject!.position), Time.Delta);
}
