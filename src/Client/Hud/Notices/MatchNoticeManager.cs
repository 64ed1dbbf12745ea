/*
 * Connects the messages of a running battle with windows, map signs, effects and sounds. OnCreated
 * subscribes to the start and stop of battles, and these add and remove the handlers of one table
 * at the network manager. From then on each message goes straight to its handler, which reads its
 * arguments by index. Signs for items lying about take another way: m_signedItems follows the
 * battle's objects and sets or clears a tile for each. All of this needs tileMapConfig; without it
 * the component removes itself.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Shows the player what the rules announce: notices, kills, and what goes from hand to hand.</summary>
public sealed partial class MatchNoticeManager : Component
{
    const string DefaultMapEffect = "mapcountdown_1";

    readonly (SimCustomID Id, Action<VarList> Handler)[] m_handlers;

    /// <summary>Without it nothing is announced.</summary>
    public MatchNoticeTileMapConfig? tileMapConfig;

    /// <summary>
    /// OnBattleStart and OnBattleStop both walk this table, so a new message needs only a new entry
    /// here, and removal passes the same delegates that were added.
    /// </summary>
    public MatchNoticeManager() => m_handlers =
    [
        (SimCustomID.setNotice, OnNotice),
        (SimCustomID.sendKillInfo, OnKill),
        (SimCustomID.tileProgress, OnTileProgress),
        (SimCustomID.propItemFlyEffect, OnPropItemFly),
        (SimCustomID.posFlyToTargetEffect, OnFlyToTarget),
        (SimCustomID.posFlyToUIEffect, OnFlyToUI),
        (SimCustomID.pickUpFlowText, OnPickUp),
    ];

    public bool showKillNotice => tileMapConfig is { showKillNotice: true };

    protected override void OnCreated()
    {
        // Leaves before anything is subscribed. OnDestroyed makes the same check and so has
        // nothing to undo.
        if (tileMapConfig == null)
        {
            Node.Destroy();
            return;
        }
        NetBattleManager.Instance.StartBattleEvent += OnBattleStart;
        NetBattleManager.Instance.StopBattleEvent += OnBattleStop;
        // After a new start of the program the battle is there before its scene.
        OnBattleStart();
        // An item is kept only if its tile could really be set: SetSign answers false for a key
        // without a sign or without a loaded map, and the item is then passed over. So OnRemove
        // clears tiles only for items that had set one.
        m_signedItems = new(item => item.simObjType == SimObjectType.item && SetSign(item, isShown: true) ? item : null) { OnRemove = item => SetSign(item, isShown: false) };
        m_signedItems.Follow();
        if (SimClientManager.Instance is not { } battle) return;
        battle.onStart += ShowWindows;
        // Who comes back into a battle has missed its start.
        battle.onResume += ShowWindows;
        battle.onStop += CloseWindows;
    }

    protected override void OnDestroyed()
    {
        if (tileMapConfig == null || !Application.IsRunning) return;
        NetBattleManager.Instance.StartBattleEvent -= OnBattleStart;
        NetBattleManager.Instance.StopBattleEvent -= OnBattleStop;
        OnBattleStop();
        m_signedItems?.Leave();
    }

    void OnBattleStart()
    {
        // OnCreated calls this whether or not a battle is there. Without a client nothing is
        // registered yet, and StartBattleEvent brings the next chance.
        if (SimClient.Instance == null) return;
        foreach (var (id, handler) in m_handlers) SimClientNetManager.Instance.AddCustomCallback(id, handler);
    }

    void OnBattleStop()
    {
        foreach (var (id, handler) in m_handlers) SimClientNetManager.Instance.RemoveCustomCallback(id, handler);
    }

    static void ShowWindows()
    {
        WindowDatabase.ShowWindow<KillInfoWindow>();
        WindowDatabase.ShowWindow<NoticeWindow>();
    }

    static void CloseWindows()
    {
        WindowDatabase.CloseWindow<KillInfoWindow>();
        WindowDatabase.CloseWindow<NoticeWindow>();
    }

    /// <summary>
    /// Arguments 0 to 2 are type, key and content for every notice; "Map" and "MapIcon" also read x
    /// and z from 3 and 4. A type that is not listed is ignored.
    /// </summary>
    void OnNotice(VarList args)
    {
        var (type, key, content) = (args.GetString(0), args.GetString(1), args.GetString(2));
        switch (type)
        {
            case "UI":
                WindowDatabase.Do<NoticeWindow>(window => window.ShowNotice(key, content));
                break;
            case "Start":
                WindowDatabase.ShowWindow<BattleStartWindow>();
                break;
            case "Countdown":
                WindowDatabase.ShowWindow<BattleEndCountdownWindow>();
                break;
            case "Map":
                SimpleEffectManager.current?.CreateSceneEffect(key == "" ? DefaultMapEffect : key, new(args.GetInt32(3), 0, args.GetInt32(4)));
                break;
            case "MapIcon":
                SetSign(key, new(args.GetInt32(3), 0, args.GetInt32(4)), isShown: true);
                break;
            case "Music":
                MusicManager.current.Play(key, 0.5f, true);
                break;
        }
    }

    // ---- kills

    void OnKill(VarList args)
    {
        // Kills are dropped, not kept for later, while the window is hidden or the config turns
        // them off.
        if (!showKillNotice || WindowDatabase.GetWindow<KillInfoWindow>() is not { IsShow: true } window || SimClient.Instance is not { } client) return;
        // Both objects must be found, even for the kinds that show nothing of the target.
        if (client.clientObjFactory.GetClientObjectBySimObjId(args.GetObject(1)) is not { } killer || client.clientObjFactory.GetClientObjectBySimObjId(args.GetObject(2)) is not { } target) return;

        var type = (KillNoticeType)args.GetInt16(0);
        var (who, whom) = (Describe(killer), Describe(target));
        switch (type)
        {
            case KillNoticeType.kill:
                window.AddKillInfo(new(who.Name, who.Relation, whom.Name, whom.Relation));
                // The sound and the count are for the local player's own kills. Who kills himself
                // still gets the line in the list, but neither of these.
                if (killer == target || killer != client.mainPlayer) break;
                UIAudioManager.current.Play("kill");
                // The first kill in a life has only the sound; with the second the count appears,
                // starting at 2.
                if ((int)killer.QueryAttr(Attr.killCountInOneLife) is >= 2 and var count) window.AddSelfKill(new(count));
                break;
            case KillNoticeType.endOff:
                window.AddMultiKill(new(type, who.Name, who.Icon, who.Relation, whom.Name, whom.Icon, whom.Relation, 0));
                break;
            case KillNoticeType.god:
                // No second player belongs to this notice, so his fields get empty values and the
                // relation Unknown.
                window.AddMultiKill(new(type, who.Name, who.Icon, who.Relation, "", null, ObjectType.Unknown, 0));
                break;
            case KillNoticeType.multikill:
                window.AddMultiKill(new(type, who.Name, who.Icon, who.Relation, "", null, ObjectType.Unknown, (int)killer.QueryAttr(Attr.multikill)));
                break;
        }
    }

    static (string Name, Sprite? Icon, ObjectType Relation) Describe(ClientObject player) =>
        ((string)player.QueryAttr(Attr.name), RoleIconDatabase.GetHeadIcon((int)player.QueryAttr(Attr.heroIndex), 1), GetRelation(player));

    /// <summary>Here those without a camp are friends of each other.</summary>
    public static ObjectType GetRelation(ClientObject player)
    {
        if (SimClient.Instance?.mainPlayer is not { } self) return ObjectType.Unknown;
        // Has to come before the camps are compared: the player shares his own camp and would come
        // out as Friend.
        if (player == self) return ObjectType.MainPlayer;
        return (int)player.QueryAttr(Attr.camp) == (int)self.QueryAttr(Attr.camp) ? ObjectType.Friend : ObjectType.Enemy;
    }
}
