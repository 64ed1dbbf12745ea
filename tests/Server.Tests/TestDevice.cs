using System.Net;
using System.Text.Json;

namespace Skarn.Server.Tests;

/// <summary>A device whose player logs in over the web, as our clients do.</summary>
sealed class TestDevice(TestGame game, string name)
{
    static readonly HttpClient Client = new();

    /// <summary>What the last login gave.</summary>
    public string Uid = "", Token = "";

    public string Url => $"http://127.0.0.1:{game.Server.WebPort}/api/";

    public static string Sign(params (string Key, string Value)[] values) =>
        Common.GetMD5String(string.Concat(values.Select(static value => value.Value)) + Common.s_strVerifyKey).ToLowerInvariant();

    public string Write(params (string Key, string Value)[] values)
    {
        values = [("gameId", "skarner"), .. values, ("identify", name), ("time", $"{new DateTimeOffset(game.Date).ToUnixTimeSeconds()}")];
        return $"{string.Join('&', values.Select(static value => $"{value.Key}={WebUtility.UrlEncode(value.Value)}"))}&sign={Sign(values)}";
    }

    public string Post(string operation, string body)
    {
        var answer = Client.PostAsync(Url + operation, new StringContent(body));
        game.Until(() => answer.IsCompleted);
        return answer.Result.Content.ReadAsStringAsync().Result;
    }

    public JsonElement Ask(string operation, params (string Key, string Value)[] values) => JsonDocument.Parse(Post(operation, Write(values))).RootElement;

    /// <summary>"" when it worked, else the reason.</summary>
    public string Do(string operation, params (string Key, string Value)[] values)
    {
        var answer = Ask(operation, values);
        if (answer.GetProperty("res").GetInt32() != 0) return answer.GetProperty("msg").GetString()!;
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

    public string Register(string phone, string password) => Do("PhoneReg", ("phone", phone), ("smscode", GetCode(phone, "reg")), ("password", password));

    public string ComeBack(string? token = null) => Do("TokenLogin", ("accUid", Uid), ("token", token ?? Token));

    public TestPlayer Enter()
    {
        var player = game.Connect(Uid, token: Token);
        game.Until(() => player.Me != null);
        return player;
    }
}
