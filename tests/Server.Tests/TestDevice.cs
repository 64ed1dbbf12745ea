/*
 * Speaks to the server's web interface as one device: it builds a signed form, posts it and reads
 * the JSON answer. Do goes through Ask, which picks the way to name the device, and Post, which
 * keeps the game running until the answer is there. A successful login leaves Uid and Token
 * behind, and ComeBack and Enter use them, so a login must come first.
 */
using System.Net;
using System.Text.Json;

namespace Skarn.Server.Tests;

/// <summary>A device whose player logs in over the web, as our clients do.</summary>
sealed class TestDevice(TestGame game, string name)
{
    static readonly HttpClient Client = new();

    /// <summary>What the last login gave.</summary>
    public string Uid = "", Token = "";

    /// <summary>
    /// Put together on each use, because TestGame.Restart replaces the server.
    /// </summary>
    public string Url => $"http://127.0.0.1:{game.Server.WebPort}/api/";

    /// <summary>
    /// Joins the values without their keys, in the order given, so the order is part of the
    /// signature.
    /// </summary>
    public static string Sign(params (string Key, string Value)[] values) =>
        Common.GetMD5String(string.Concat(values.Select(static value => value.Value)) + Common.s_strVerifyKey).ToLowerInvariant();

    /// <summary>How far its clock is off.</summary>
    public TimeSpan Error { private get; init; }

    public string Write(params (string Key, string Value)[] values) => WriteAlone([.. values, ("identify", name)]);

    /// <summary>Without a word of the device.</summary>
    public string WriteAlone(params (string Key, string Value)[] values)
    {
        // The signature covers gameId, the values, the device if named, and the time, in this
        // order and before URL encoding. It is appended last, as it cannot cover itself.
        values = [("gameId", "skarner"), .. values, ("time", $"{new DateTimeOffset(game.Date + Error).ToUnixTimeSeconds()}")];
        return $"{string.Join('&', values.Select(static value => $"{value.Key}={WebUtility.UrlEncode(value.Value)}"))}&sign={Sign(values)}";
    }

    /// <summary>The device as it stands beside a request that does not name it.</summary>
    public string WriteBeside(string body) => Common.AESEncrypt(Sign(("", name), ("", body.Split("&sign=")[1])) + name);

    public string Post(string operation, string body, string device = "")
    {
        var request = new HttpRequestMessage(HttpMethod.Post, Url + operation) { Content = new StringContent(body) };
        if (device != "") request.Headers.Add("X-Device", device);
        var answer = Client.SendAsync(request);
        // The server answers while Until updates it on this thread; blocking on the task instead
        // would wait for ever.
        game.Until(() => answer.IsCompleted);
        return answer.Result.Content.ReadAsStringAsync().Result;
    }

    public JsonElement Ask(string operation, params (string Key, string Value)[] values)
    {
        // This operation names the device in a header tied to the body's signature, not in the
        // body. A device without a name sends no header.
        var isAlone = operation == "SetPassword";
        var body = isAlone ? WriteAlone(values) : Write(values);
        return JsonDocument.Parse(Post(operation, body, isAlone && name != "" ? WriteBeside(body) : "")).RootElement;
    }

    /// <summary>"" when it worked, else the reason.</summary>
    public string Do(string operation, params (string Key, string Value)[] values)
    {
        var answer = Ask(operation, values);
        if (answer.GetProperty("res").GetInt32() != 0) return answer.GetProperty("msg").GetString()!;
        // Answers without a token leave the last login as it was.
        if (answer.TryGetProperty("token", out var token)) (Uid, Token) = (answer.GetProperty("accUid").GetString()!, token.GetString()!);
        return "";
    }

    public string GetCode(string phone, string purpose)
    {
        Assert.Equal("", Do("GetSmsCode", ("phone", phone), ("purpose", purpose)));
        return game.Codes[phone];
    }

    public string LogInAsGuest() => Do("TouristLogin", ("account", Ask("GetTouristAccount").GetProperty("account").GetString()!));

    public string LogIn(string phone, string password) => Do("PhoneLogin", ("phone", phone), ("password", password));

    /// <summary>
    /// The code is fetched while the arguments are evaluated, thus before PhoneReg is sent.
    /// </summary>
    public string Register(string phone, string password) => Do("PhoneReg", ("phone", phone), ("smscode", GetCode(phone, "reg")), ("password", password));

    public string ComeBack(string? token = null) => Do("TokenLogin", ("accUid", Uid), ("token", token ?? Token));

    public TestPlayer Enter()
    {
        var player = game.Connect(Uid, token: Token);
        game.Until(() => player.Me != null);
        return player;
    }
}
