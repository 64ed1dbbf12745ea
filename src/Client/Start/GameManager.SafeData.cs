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
            // Not built yet: the edition "velmo" gets its "appId" and "appKey" from safeData[channel].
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

    static Dictionary<string, Dictionary<string, string>> ReadSafeData(string content) =>
        JsonSerializer.Deserialize<Dictionary<string, Dictionary<string, string>>>(content)!;

    void RefreshUpdateUrl(Dictionary<string, Dictionary<string, string>> safeData)
    {
        if (!safeData.TryGetValue("updateurl", out var updateUrls) || !updateUrls.TryGetValue(channelTag, out var url)) return;
        updateUrl = url;
        Logger.Debug("updateUrl: " + updateUrl);
    }
}
