using System.Security.Cryptography;
using System.Text.Json;

namespace Skarn.Server;

// Clients whose players log in through another service.
sealed partial class WebApi
{
    /// <summary>What those services call this game.</summary>
    public const string TezarGameId = "skarn", VelmoAppId = "skarn";

    /// <summary>With this the client shows the service of "velmo" that it is the game. Whoever has the keys may know it.</summary>
    public string VelmoAppKey { get; } = Convert.ToHexString(HMACSHA256.HashData(keys.MessageKey, "velmo"u8)).ToLowerInvariant();

    /// <summary>The settings of the edition that asks, under its name as it spells it. It goes as a text within the answer.</summary>
    object QuerySafeData(WebRequest request)
    {
        var data = new Dictionary<string, Dictionary<string, string>>();
        switch (request["channel"].ToLowerInvariant())
        {
            case "tezar":
                data[request["channel"]] = new() { ["gameId"] = TezarGameId };
                break;
            case "velmo":
                data[request["channel"]] = new() { ["appId"] = VelmoAppId, ["appKey"] = VelmoAppKey };
                break;
        }
        if (lobby.Settings.UpdateUrls is { Count: > 0 } urls) data["updateurl"] = urls;
        return new { res = 0, msg = JsonSerializer.Serialize(data) };
    }
}
