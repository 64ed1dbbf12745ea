using System.Net;
using System.Text.Json;

namespace Skarn.Server;

/// <summary>What the maker's account service is asked. Nothing signs it: passwords, codes and tickets are all that counts there.</summary>
sealed record TezarRequest(string Operation, IPAddress Address, Dictionary<string, string> Values)
{
    public string this[string key] => Values.GetValueOrDefault(key) ?? "";

    /// <summary>None for a body that is no list of texts.</summary>
    public static TezarRequest? Read(string operation, IPAddress address, string body)
    {
        try
        {
            return new(operation, address, body == "" ? [] : JsonSerializer.Deserialize<Dictionary<string, string>>(body) ?? []);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
