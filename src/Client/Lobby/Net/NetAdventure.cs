using Skarn.Net;

namespace Skarn.Client;

/// <summary>How far the player has come in the season's adventure, and the prizes on the way.</summary>
public sealed class NetAdventure
{
    public const int RewardStateLock = 0, RewardStateCanGet = 1, RewardStateHasGet = 2;

    static NetAdventure() => Application.Ended += static () => Instance = null!;

    readonly (string Attribute, Action<AttrCallbackPara> Handler)[] m_Handlers;

    public NetAdventure()
    {
        Instance = this;
        m_Handlers =
        [
            (PlayerAttr.adventureSeason, _ => OnSeasonChanged?.Invoke()),
            (PlayerAttr.adventureVip, _ => OnVipChanged?.Invoke()),
            (PlayerAttr.adventureValue, _ => OnAdventureValueChanged?.Invoke()),
        ];
        NetManager.Instance.onNetStatusChanged += OnNetStatusChanged;
    }

    public static NetAdventure Instance { get; private set; } = null!;

    public event Action? OnSeasonChanged;
    public event Action? OnVipChanged;
    public event Action? OnAdventureValueChanged;

    static QxObject? Player => NetManager.Instance.netMainPlayer;

    void OnNetStatusChanged(NetStatus oldStatus, NetStatus newStatus)
    {
        if (newStatus == NetStatus.ingame)
        {
            foreach (var (attribute, handler) in m_Handlers) Player?.AddAttrCallback(attribute, handler);
            // All may have changed while the connection was away, also by a request whose answer got lost.
            OnSeasonChanged?.Invoke();
            OnVipChanged?.Invoke();
            OnAdventureValueChanged?.Invoke();
        }
        else if (oldStatus == NetStatus.ingame)
        {
            foreach (var (attribute, handler) in m_Handlers) Player?.RemoveAttrCallback(attribute, handler);
        }
    }

    /// <summary>-1 before the server has told it.</summary>
    public int season => Player is { } player ? (int)player.QueryAttr(PlayerAttr.adventureSeason) is >= 0 and <= byte.MaxValue and var season ? season : 0 : -1;

    /// <summary>The player has paid for the golden prizes.</summary>
    public bool vip => Player is { } player && (bool)player.QueryAttr(PlayerAttr.adventureVip);

    public int adventureValue => Player is { } player ? (int)player.QueryAttr(PlayerAttr.adventureValue) : 0;

    // ---- prizes

    public int getFreeRewardState(int level) => GetState(PlayerRec.adventure_free_reward_rec, level);

    public int getVipRewardState(int level) =>
        vip && AdventureDatabase.current?.GetLevelItem(level)?.hasPayReward == true ? GetState(PlayerRec.adventure_vip_reward_rec, level) : RewardStateLock;

    public int GetRewardState(int level, bool isVip) => isVip ? getVipRewardState(level) : getFreeRewardState(level);

    int GetState(string record, int level)
    {
        if (AdventureDatabase.current?.GetLevelItem(level) is not { } item || adventureValue < item.adventureValue || Player is not { } player) return RewardStateLock;
        // Rows of taken prizes come one after the other: a level beyond the next one has to wait.
        if (player.GetRecordRows(record) < level / 64) return RewardStateLock;
        return UtilFunc.testRecordFlag(record, level) ? RewardStateHasGet : RewardStateCanGet;
    }

    public bool QueryHasAnyRewardCanTake()
    {
        for (var level = 0; level < AdventureDatabase.current?.levelInfo.items.Length; level++)
            if (getFreeRewardState(level) == RewardStateCanGet || getVipRewardState(level) == RewardStateCanGet) return true;
        return false;
    }

    // ---- what the player wants; the callback hears whether it has worked

    public void GetReward(int level, bool isVip, Action<bool>? onFinish) => Call(onFinish, isVip ? "getVipReward" : "getFreeReward", level);

    public void BuyVip(Action<bool>? onFinish) => Call(onFinish, "buyVip");

    public void BuyValueToNextLevel(Action<bool>? onFinish) => Call(onFinish, "buyNextLevelValue");

    static void Call(Action<bool>? onFinish, params ReadOnlySpan<VarData> args) => NetManager.Instance.Rpc(ClientRpc.adventure, result =>
    {
        var isDone = result.GetBoolean(0);
        if (!isDone) PopInfoWindow.ShowInfo(TextManager.GetText(result.GetString(1)));
        onFinish?.Invoke(isDone);
    }, args);
}
