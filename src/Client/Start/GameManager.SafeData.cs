/*
 * Parses a JSON object of text groups, from which the running edition's service gets its values
 * and updateUrl its address. RefreshSafeData does both, RefreshUpdateUrlData only the latter; each
 * catches and logs whatever the shared helpers throw.
 */
using System.Text.Json;

namespace Skarn.Client;

// What the web API says of each edition, as groups of texts.
public sealed partial class GameManager
{
    /// <summary>False, with the reason in the log, when the answer cannot be used.</summary>
    public bool RefreshSafeData(string content)
    {
        try
        {
            var safeData = ReadSafeData(content);
            // Needs the component that AddChannelEdition adds. A missing group or key throws here,
            // so updateUrl then keeps its old value too.
            if (IsEdition("velmo")) Node.Get<VelmoManager>()!.Init(safeData[channel]["appId"], safeData[channel]["appKey"]);
            if (IsEdition("tezar")) TezarLoginHelper.Instance.Init(safeData[channel]["gameId"]);
            RefreshUpdateUrl(safeData);
            return true;
        }
        catch (Exception e)
        {
            Logger.Exception(e);
            return false;
        }
    }

    public void RefreshUpdateUrlData(string content)
    {
        try
        {
            RefreshUpdateUrl(ReadSafeData(content));
        }
        catch (Exception e)
        {
            Logger.Exception(e);
        }
    }

    /// <summary>
    /// The JSON text "null" gives null here, which fails only in the caller's try.
    /// </summary>
    static Dictionary<string, Dictionary<string, string>> ReadSafeData(string content) =>
        JsonSerializer.Deserialize<Dictionary<string, Dictionary<string, string>>>(content)!;

    void RefreshUpdateUrl(Dictionary<string, Dictionary<string, string>> safeData)
    {
        if (!safeData.TryGetValue("updateurl", out var updateUrls)) return;
        Take(channelTag);
        // Taken second, so the ChannelCode entry wins over that of channelTag; without one the
        // earlier address stays.
        if (pluvoManager) Take(pluvoManager.ChannelCode);

        void Take(string key)
        {
            if (!updateUrls.TryGetValue(key, out var url)) return;
            updateUrl = url;
            Logger.Debug("updateUrl: " + updateUrl);
        }
    }
}
