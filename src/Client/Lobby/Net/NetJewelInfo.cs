/*
 * Turns changes in four records and two attributes of the player into events, and sends his wishes
 * about jewels to the server. The callbacks are added on entering the game and taken off on
 * leaving it. A request first passes a countdown, then goes out through CallJewelRpc, or for a
 * draw directly through Rpc, and IsDone reads the answer. Requests change nothing here themselves,
 * so a window that shows plans or the bag has to follow the events. Beside this, jewelMarkList
 * remembers which marks are to be shown.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>The player's jewels and the plans in which they lie. The server decides; what it changes comes back as events.</summary>
public sealed class NetJewelInfo
{
    /// <summary>What may be new to the player.</summary>
    public enum JewelMark { receiveItemJewel = 0, freeDrawJewel = 1, jewelKeysChange = 2, all = 10 }

    /// <summary>
    /// Values for each jewel in the answer to a draw. DrawJewel reads the first two, id and amount,
    /// and steps over the others.
    /// </summary>
    const int DrawGroupSize = 4;

    static NetJewelInfo() => Application.Ended += static () => Instance = null!;

    public delegate void JewelEnchase(int planNo, int pos, string jewelId);
    public delegate void JewelUnenchase(int planNo, int pos);
    public delegate void JewelBagAmountChange(string jewelId, int amount);
    public delegate void JewelPageNameChange(int planNo, string name);
    public delegate void JewelUsedAmountChangeInPlan(int planNo, string jewelId, int usedAmount);
    public delegate void JewelMarkRefresh(JewelMark reason);

    /// <summary>
    /// A reason that is missing counts as not marked.
    /// </summary>
    readonly Dictionary<JewelMark, bool> jewelMarkList = [];
    /// <summary>
    /// One table for adding and removing, so a record entered here is also let go on leaving the
    /// game.
    /// </summary>
    readonly (string Record, Action<RecordOpPara> Handler)[] m_Handlers;

    public NetJewelInfo()
    {
        Instance = this;
        m_Handlers =
        [
            (PlayerRec.jewel_plan_rec, OnJewelPlanCallBack),
            (PlayerRec.player_jewel_bag_rec, OnJewelBagCallBack),
            (PlayerRec.jewel_plan_name_rec, OnJewelPlanNameCallBack),
            (PlayerRec.jewel_plan_ref_rec, OnJewelPlanRefRecCallBack),
        ];
        NetManager.Instance.onNetStatusChanged += OnNetStatusChanged;
    }

    public static NetJewelInfo Instance { get; private set; } = null!;

    public event JewelEnchase? OnEnchaseJewele;
    public event JewelUnenchase? OnUnenchaseJewel;
    public event JewelBagAmountChange? OnJewelBagAmountChange;
    public event JewelBagAmountChange? OnJewelBagUsedAmountChange;
    public event JewelPageNameChange? OnJewelPageNameChange;
    public event JewelUsedAmountChangeInPlan? OnJewelUsedAmountChnageInPlan;
    public event JewelMarkRefresh? OnJewelMarkRefresh;

    // ---- marks

    public void RefreshJewelMark(JewelMark reason, bool showMark)
    {
        // Stored before the event, so a listener that asks GetShowMark gets the new value. The
        // event comes even when the value is the same as before.
        jewelMarkList[reason] = showMark;
        OnJewelMarkRefresh?.Invoke(reason);
    }

    /// <summary>
    /// For all it is enough that one reason is marked: with freeDrawJewel true and jewelKeysChange
    /// false it gives true.
    /// </summary>
    public bool GetShowMark(JewelMark reason) => reason == JewelMark.all ? jewelMarkList.ContainsValue(true) : jewelMarkList.GetValueOrDefault(reason);

    // ---- what the server changes

    void OnNetStatusChanged(NetStatus oldStatus, NetStatus newStatus)
    {
        // Without a player there is nothing to add callbacks to or take them from.
        if (NetManager.Instance.netMainPlayer is not { } player) return;
        if (newStatus == NetStatus.ingame)
        {
            foreach (var (record, handler) in m_Handlers) player.AddRecordCallback(record, handler);
            player.AddAttrCallback(PlayerAttr.jewelType3FreeCount, OnAttrChanged);
            player.AddAttrCallback(CapitalName.jewelKeys, OnKeysChanged);
            // Both marks are worked out once on entry, so they are right before any change comes
            // in. This one shows while the count is 0, not while it is above 0; OnAttrChanged
            // keeps the same rule, and the two must change together.
            RefreshJewelMark(JewelMark.freeDrawJewel, (int)player.QueryAttr(PlayerAttr.jewelType3FreeCount) == 0);
            RefreshJewelMark(JewelMark.jewelKeysChange, (long)player.QueryAttr(CapitalName.jewelKeys) > 0);
        }
        else if (oldStatus == NetStatus.ingame)
        {
            // Takes off just what entry has added, with the same names and handlers. A callback
            // added above needs its counterpart here.
            foreach (var (record, handler) in m_Handlers) player.RemoveRecordCallback(record, handler);
            player.RemoveAttrCallback(PlayerAttr.jewelType3FreeCount, OnAttrChanged);
            player.RemoveAttrCallback(CapitalName.jewelKeys, OnKeysChanged);
        }
    }

    void OnAttrChanged(AttrCallbackPara para) => RefreshJewelMark(JewelMark.freeDrawJewel, (int)para.newValue == 0);

    void OnKeysChanged(AttrCallbackPara para) => RefreshJewelMark(JewelMark.jewelKeysChange, (long)para.newValue > 0);

    /// <summary>The row as it is after the change of one of its cells.</summary>
    static VarList RowOf(RecordUpdateGridCallbackPara cell) => NetManager.Instance.netMainPlayer!.QueryRecordRowValues(cell.recName, cell.row)!;

    /// <summary>
    /// A row is a place in a plan with its jewel. A new row and a new jewel in an old row both
    /// raise OnEnchaseJewele, so a swap comes without OnUnenchaseJewel before it. Changes in other
    /// columns are passed over.
    /// </summary>
    void OnJewelPlanCallBack(RecordOpPara para)
    {
        switch (para)
        {
            case RecordAddRowCallbackPara added:
                Tell(added.rowValues);
                break;
            case RecordUpdateGridCallbackPara { col: (int)JewelPlanRec.JewelId } cell:
                Tell(RowOf(cell));
                break;
            // The row is gone from the record by now, so plan and place come from the old values
            // that the change carries.
            case RecordRemoveRowCallbackPara { oldValue: var row }:
                OnUnenchaseJewel?.Invoke(row.GetInt32((int)JewelPlanRec.PlanNo), row.GetInt32((int)JewelPlanRec.Pos));
                break;
        }

        void Tell(VarList row) =>
            OnEnchaseJewele?.Invoke(row.GetInt32((int)JewelPlanRec.PlanNo), row.GetInt32((int)JewelPlanRec.Pos), row.GetString((int)JewelPlanRec.JewelId));
    }

    void OnJewelBagCallBack(RecordOpPara para)
    {
        switch (para)
        {
            // Amount before used amount here, the other way round on removal. With 3 owned and 2
            // used, a listener hears 3, then 2, and on removal used 0, then amount 0. So one that
            // keeps both numbers does not hold more used than owned in between.
            case RecordAddRowCallbackPara { rowValues: var row }:
                OnJewelBagAmountChange?.Invoke(row.GetString(0), row.GetInt32((int)JewelBagRec.JewelAmount));
                OnJewelBagUsedAmountChange?.Invoke(row.GetString(0), row.GetInt32((int)JewelBagRec.JewelUsedAmount));
                break;
            case RecordRemoveRowCallbackPara { oldValue: var row }:
                OnJewelBagUsedAmountChange?.Invoke(row.GetString(0), 0);
                OnJewelBagAmountChange?.Invoke(row.GetString(0), 0);
                break;
            // The changed cell brings the new number, but not whose it is, so the jewel's id is
            // read from column 0 of the row.
            case RecordUpdateGridCallbackPara { col: (int)JewelBagRec.JewelAmount } cell:
                OnJewelBagAmountChange?.Invoke(RowOf(cell).GetString(0), (int)cell.newValue);
                break;
            case RecordUpdateGridCallbackPara { col: (int)JewelBagRec.JewelUsedAmount } cell:
                OnJewelBagUsedAmountChange?.Invoke(RowOf(cell).GetString(0), (int)cell.newValue);
                break;
        }
    }

    void OnJewelPlanNameCallBack(RecordOpPara para)
    {
        // A new row and a changed name are told alike. Anything else, a removed row too, gives
        // null and raises nothing.
        var row = para switch
        {
            RecordAddRowCallbackPara added => added.rowValues,
            RecordUpdateGridCallbackPara { col: (int)JewelPlanNameRec.Name } cell => RowOf(cell),
            _ => null,
        };
        if (row != null) OnJewelPageNameChange?.Invoke(row.GetInt32((int)JewelPlanNameRec.PlanNo), row.GetString((int)JewelPlanNameRec.Name));
    }

    /// <summary>
    /// Counts how often a jewel is used within one plan, while the used amount in
    /// OnJewelBagCallBack belongs to the bag's row for that jewel.
    /// </summary>
    void OnJewelPlanRefRecCallBack(RecordOpPara para)
    {
        switch (para)
        {
            case RecordAddRowCallbackPara { rowValues: var row }:
                Tell(row, row.GetInt32((int)JewelPlanRefRec.UsedAmount));
                break;
            case RecordUpdateGridCallbackPara { col: (int)JewelPlanRefRec.UsedAmount } cell:
                Tell(RowOf(cell), (int)cell.newValue);
                break;
            case RecordRemoveRowCallbackPara removed:
                // A removed row means that the plan no longer uses the jewel, so listeners hear 0
                // and need no event of their own for it.
                Tell(removed.oldValue, 0);
                break;
        }

        void Tell(VarList row, int usedAmount) =>
            OnJewelUsedAmountChnageInPlan?.Invoke(row.GetInt32((int)JewelPlanRefRec.PageNo), row.GetString((int)JewelPlanRefRec.JewelId), usedAmount);
    }

    // ---- what the player wants; what comes too fast is dropped without an answer

    public void EnchaseJewel(string jewelId, int planNo, int pos, Action<bool>? onFinish = null)
    {
        // When the countdown refuses, onFinish is not called either, so a caller must not lock its
        // window until it comes. Each action has its own key: putting a jewel in does not hold up
        // taking one out.
        if (NetCustomCountDownManager.HalfSecondsCountDown("SendEnchaseJewel")) CallJewelRpc(onFinish, "enchaseJewel", jewelId, planNo, pos);
    }

    public void UnenchaseJewel(int planNo, int pos, Action<bool>? onFinish = null)
    {
        if (NetCustomCountDownManager.HalfSecondsCountDown("SendUnenchaseJewel")) CallJewelRpc(onFinish, "unenchaseJewel", planNo, pos);
    }

    public void UnenchaseJewelAll(int planNo, Action<bool>? onFinish = null)
    {
        // Takes the slower countdown: a full second, and on refusal it shows the player a message.
        // onFinish is not called then.
        if (NetCustomCountDownManager.SecondsCountDown("SendUnenchaseJewelAll")) CallJewelRpc(onFinish, "unenchaseJewelAll", planNo);
    }

    public void BuyJewel(string jewelId, int amount, Action<bool>? onFinish = null)
    {
        if (NetCustomCountDownManager.HalfSecondsCountDown("SendBuyJewel")) CallJewelRpc(onFinish, "buyJewel", jewelId, amount);
    }

    public void SellJewel(string jewelId, Action<bool>? onFinish = null)
    {
        if (NetCustomCountDownManager.HalfSecondsCountDown("SendSellJewel")) CallJewelRpc(onFinish, "sellJewel", jewelId);
    }

    public void SellJewelAll(int[] levelList, Action<bool>? onFinish = null)
    {
        // The levels follow the name as separate values: 1 and 3 are sent as sellJewelAll, 1, 3.
        // An empty list sends the name alone.
        if (NetCustomCountDownManager.SecondsCountDown("SendSellJewelAll")) CallJewelRpc(onFinish, ["sellJewelAll", .. levelList]);
    }

    /// <summary>Sells nothing: it chooses the plan for battles.</summary>
    public void SellJewelAll(int jewelPageIndex, Action<bool>? onFinish = null)
    {
        // Which overload runs hangs on the argument: an int comes here, an array goes to the one
        // that sells. The key is the same as there, but the two countdowns keep separate tables,
        // so neither holds up the other.
        if (NetCustomCountDownManager.HalfSecondsCountDown("SendSellJewelAll")) CallJewelRpc(onFinish, "selectJewelPlanIndex", jewelPageIndex);
    }

    public void ChangeJewelPageName(int planNo, string name, Action<bool>? onFinish = null)
    {
        // The countdown starts before the name is checked. A refused name uses up the second too,
        // and a corrected one sent within it is turned away.
        if (!NetCustomCountDownManager.SecondsCountDown("SendChangeJewelPageName")) return;
        // Null means that none of the listed problems was found, and the name goes to the server.
        // Another result of CheckName would need its own line here to be stopped.
        var problem = UtilFunc.CheckName(name) switch
        {
            UtilFunc.ChangeName.isNull => "nameIsNull",
            UtilFunc.ChangeName.tooLong => "nameIsTooLong",
            UtilFunc.ChangeName.hasShieldedWord => "hasShieldedWord",
            UtilFunc.ChangeName.hasSpace => "hasSpace",
            _ => null,
        };
        if (problem == null)
        {
            CallJewelRpc(onFinish, "changeJewelPlanName", planNo, name);
            return;
        }
        PopInfoWindow.ShowInfo(TextManager.GetText(problem));
        // Nothing was sent, yet the caller hears false, unlike after a refusal by the countdown.
        onFinish?.Invoke(false);
    }

    /// <summary>
    /// The first value names the action and the others are its arguments, in the order in which the
    /// callers list them.
    /// </summary>
    static void CallJewelRpc(Action<bool>? onFinish, params ReadOnlySpan<VarData> args) =>
        NetManager.Instance.Rpc(ClientRpc.jewel, answer => onFinish?.Invoke(IsDone(answer)), args);

    /// <summary>Else the player is told why.</summary>
    static bool IsDone(VarList answer)
    {
        // An answer begins with whether it worked; if not, the key of the text that says why comes
        // next.
        if (answer.GetBoolean(0)) return true;
        PopInfoWindow.ShowInfo(TextManager.GetText(answer.GetString(1)));
        return false;
    }

    /// <summary>Answers with the jewels and how many of each have come. False when nothing is sent.</summary>
    public bool DrawJewel(JewelDrawType type, Action<bool, List<(string JewelId, int Amount)>?> onFinish)
    {
        // The status is asked first, so a try outside the game does not start the countdown.
        if (NetManager.Instance.status != NetStatus.ingame || !NetCustomCountDownManager.HalfSecondsCountDown("SendDrawJewel")) return false;
        NetManager.Instance.Rpc(ClientRpc.jewel, answer =>
        {
            if (!IsDone(answer))
            {
                onFinish(false, null);
                return;
            }
            var jewels = new List<(string, int)>();
            // Value 0 is the success, so groups begin at 1. Nine values give groups at 1 and 5; at
            // 9 the loop ends. The test on group + 1 keeps both reads inside the answer. A jewel
            // that comes in two groups stands in the list twice.
            for (var group = 1; group + 1 < answer.Count; group += DrawGroupSize) jewels.Add((answer.GetString(group), answer.GetInt32(group + 1)));
            onFinish(true, jewels);
        }, "drawJewel", (int)type);
        // True says only that the request has gone out; whether the draw worked comes later
        // through onFinish.
        return true;
    }
}
