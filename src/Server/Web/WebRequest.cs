using System.Net;
using System.Text;

namespace Skarn.Server;

/// <summary>A request whose signature fits: only who has the keys can have written it.</summary>
sealed class WebRequest
{
    readonly Dictionary<string, string> _values = [];

    public required string Operation { get; init; }

    /// <summary>Who asks.</summary>
    public required IPAddress Address { get; init; }

    /// <summary>Where he has found this server.</summary>
    public required IPAddress Server { get; init; }

    public bool IsCoded { get; private init; }

    public string this[string key] => _values.GetValueOrDefault(key, "");

    /// <summary>The device as the server keeps it.</summary>
    public string Device => Login.Digest(this["identify"]);

    /// <summary>None for a body that has another signature, or none, and for the device of another request beside it. Why is not said: that could help to guess the keys.</summary>
    public static WebRequest? Read(string operation, IPAddress address, IPAddress server, string body, string device, Keys keys)
    {
        var isCoded = !body.Contains('&');
        // Passwords do not travel in the clear.
        if (!isCoded && !IPAddress.IsLoopback(address)) return null;
        if (isCoded) body = keys.Decode(body) ?? "";

        var request = new WebRequest { Operation = operation, Address = address, Server = server, IsCoded = isCoded };
        var signed = new StringBuilder();
        foreach (var pair in body.Split('&'))
        {
            if (pair.Split('=', 2) is not [var key, var coded] || !request._values.TryAdd(key, WebUtility.UrlDecode(coded))) return null;
            if (key is not ("content" or "sign")) signed.Append(request[key]);
        }
        return Login.AreEqual(Sign($"{signed}", keys), request["sign"]) && (device == "" || request.ReadDevice(device, keys)) ? request : null;
    }

    static string Sign(string text, Keys keys) => Common.GetMD5String(text + keys.s_strVerifyKey).ToLowerInvariant();

    /// <summary>For requests whose values do not say which device asks: its signature, then its name.</summary>
    bool ReadDevice(string coded, Keys keys)
    {
        const int SignLength = 32;
        if (keys.Decode(coded) is not { Length: > SignLength } text) return false;
        var device = text[SignLength..];
        return Login.AreEqual(Sign(device + this["sign"], keys), text[..SignLength]) && _values.TryAdd("identify", device);
    }
}
