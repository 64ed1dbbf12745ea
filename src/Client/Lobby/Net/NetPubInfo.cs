using System.Text.Json;
using Skarn.Net;

namespace Skarn.Client;

/// <summary>What everybody may know of other players, also of those who are away.</summary>
public sealed class NetPubInfo
{
    /// <summary>Seconds of game time, as the device's clock may be set back.</summary>
    const double Fresh = 60;

    static NetPubInfo() => Application.Ended += static () => Instance = null!;

    readonly Dictionary<string, PlayerInfo> mPlayerInfos = [];

    public NetPubInfo() => Instance = this;

    public static NetPubInfo Instance { get; private set; } = null!;

    /// <summary>A player as he was known at the time of the last refresh.</summary>
    public sealed record PlayerInfo(
        string uid, string name, string signature, int icon, int level, int rankLevel, int rankScore, int title, PlayerState state, DateTime logoutTime, double refreshTime);

    /// <summary>None for whom nobody has asked yet.</summary>
    public PlayerInfo? GetPlayerInfo(string uid) => mPlayerInfos.GetValueOrDefault(uid);

    /// <summary>Asks for those who are not known, or no longer well. The callback hears whether it has worked.</summary>
    public void RefreshPlayerInfo(IEnumerable<string> uids, Action<bool>? callback)
    {
        var args = VarList.Of((byte)0, (byte)0);
        foreach (var uid in uids)
            if (GetPlayerInfo(uid) is not { } known || Time.Now - known.refreshTime >= Fresh) args.Add(uid);
        NetManager.Instance.Rpc(ClientRpc.pubInfo, args, result => callback?.Invoke(Read(result)));
        args.Release();
    }

    public void RefreshPlayerInfo(string uid, Action<bool>? callback) => RefreshPlayerInfo([uid], callback);

    bool Read(VarList result)
    {
        var text = result.GetString(1);
        if (!result.GetBoolean(0))
        {
            MessageBox.Show(null, TextManager.GetText("tips"), TextManager.GetText(text));
            return false;
        }
        Logger.Debug("NetAttention query content:" + text);
        try
        {
            using var players = JsonDocument.Parse(text);
            foreach (var player in players.RootElement.EnumerateArray())
            {
                var info = new PlayerInfo(
                    player[0].GetString()!, player[1].GetString()!, player[2].GetString()!, player[3].GetInt32(), player[4].GetInt32(), player[5].GetInt32(),
                    player[6].GetInt32(), player[7].GetInt32(), (PlayerState)player[8].GetInt32(), DateTime.FromOADate(player[9].GetDouble()), Time.Now);
                mPlayerInfos[info.uid] = info;
            }
            return true;
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or FormatException or ArgumentException or IndexOutOfRangeException)
        {
            Logger.Error("NetPubInfo, " + e.Message);
            return false;
        }
    }
}
