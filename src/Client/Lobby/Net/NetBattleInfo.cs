using Skarn.Net;

namespace Skarn.Client;

/// <summary>
/// The battle room, which the server alone moves on. This file follows what changes in it; <c>NetBattleInfo.Queries.cs</c> tells how things
/// stand, <c>NetBattleInfo.Requests.cs</c> says what the player wants.
/// </summary>
public sealed partial class NetBattleInfo
{
    static NetBattleInfo() => Application.Ended += static () => Instance = null!;

    public delegate void BattleStateChangedEvent(BattleState oldState, BattleState newState);
    public delegate void SelectHeroSkinEvent(string uid, int hero, int skin);
    public delegate void ReadyFight(string uid, bool ready);

    /// <summary>The lobby connection makes the one service, before those who follow the room.</summary>
    public NetBattleInfo()
    {
        Instance = this;
        NetClient.Receiver.OnAddGameObj += OnAddNetGameObj;
        NetManager.Instance.onNetStatusChanged += OnNetStatusChanged;
    }

    public static NetBattleInfo Instance { get; private set; } = null!;

    static NetClient NetClient => NetManager.Instance.netClient;

    static QxObject? Room => NetClient.Receiver.GetGameObjByClassType(ObjectClass.room);

    public event BattleStateChangedEvent? onBattleStateChanged;
    public event SelectHeroSkinEvent? onSelectHeroEvent;
    public event SelectHeroSkinEvent? onSelectSkinEvent;
    public event ReadyFight? onReadyFightEvent;

    /// <summary>The home asks for the kinds of battle once. Without an answer nobody could fight, and another server may offer others.</summary>
    void OnNetStatusChanged(NetStatus oldStatus, NetStatus newStatus)
    {
        if (newStatus == NetStatus.ingame && GameManager.Instance.curState == GameState.Lobby) Query();
    }

    void OnAddNetGameObj(object? sender, EventGameObjArgs e)
    {
        if (e.classType != ObjectClass.room) return;
        // Of a room that comes again these are there already, and are not added twice.
        var room = NetClient.Receiver.GetGameObj(e.uid)!;
        room.AddRecordCallback(RoomRec.battle_rec, BattleRecCallback);
        room.AddAttrCallback(RoomAttr.battleState, BattleStateCallback);
    }

    void BattleStateCallback(AttrCallbackPara para)
    {
        var newState = (BattleState)(byte)para.newValue;
        onBattleStateChanged?.Invoke((BattleState)(byte)para.oldValue, newState);
        if (newState == BattleState.selectSkin) SureSelect();
    }

    void BattleRecCallback(RecordOpPara para)
    {
        if (para is RecordUpdateGridCallbackPara cell) OnBattleItemChanged(cell.row, (BattleRecColumn)cell.col);
    }

    void OnBattleItemChanged(int row, BattleRecColumn column)
    {
        if (getPlayerItemInRoomByRow(row) is not { } shared) return;
        // Listeners may read other rows into the same record.
        var (uid, hero, skin, ready) = (shared.uid, shared.hero, shared.skin, shared.ready);
        switch (battleState, column)
        {
            case (BattleState.selectSkin, BattleRecColumn.skin) when hero >= 0:
            case (BattleState.selectHero, BattleRecColumn.skin) when hero >= 0 && skin >= 1:
                onSelectSkinEvent?.Invoke(uid, hero, skin);
                break;
            case (BattleState.selectHero, BattleRecColumn.hero) when hero >= 0:
                onSelectHeroEvent?.Invoke(uid, hero, NetHeroInfo.Instance.GetDefaultSkin(hero));
                break;
            case (BattleState.selectHero, BattleRecColumn.ready):
                onReadyFightEvent?.Invoke(uid, ready);
                if (ready && uid == NetManager.Instance.AccUid) SureSelect();
                break;
        }
    }

    /// <summary>Tells new listeners how things stand, as if it had just come about.</summary>
    public void ApplyRefresh()
    {
        if (Room?.GetRecord(RoomRec.battle_rec) is not { } players) return;
        if (players.FindRow((int)BattleRecColumn.uid, NetManager.Instance.AccUid) is >= 0 and var row)
        {
            OnBattleItemChanged(row, BattleRecColumn.hero);
            OnBattleItemChanged(row, BattleRecColumn.skin);
        }
        onBattleStateChanged?.Invoke(battleState, battleState);
    }

    /// <summary>What the player has chosen for the battle is shown in the lobby from now on.</summary>
    public void SureSelect()
    {
        if (selfPlayerItemInRoom is { hero: >= 0 } player) RoleSelectManager.SelectRole(player.hero, player.skin);
    }
}
