using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using Skarn.Net;

namespace Skarn.Client;

/// <summary>
/// The game's web API: accounts, servers, and what is asked or told outside of the lobby's connection. This file is the way that all requests
/// take; the others list them. Each handler gets one answer, on the main thread.
/// </summary>
public sealed partial class WebGameApiManager : Singleton<WebGameApiManager>
{
    /// <summary>Seconds after which a request is given up.</summary>
    public const int Timeout = 60;

    const string DeviceHeader = "X-Device";

    static readonly JsonSerializerOptions Answers = new()
    {
        IncludeFields = true,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepDefaults } },
    };

    /// <summary>Codes what is sent and answered, as it is for all servers but one on this machine: others may hear the line.</summary>
    public bool encrypted;

    public static string GameId => GameManager.Instance.gameId;
    public static string GameApiUrl => GameManager.Instance.gameApiUrl;
    public static string Channel => GameManager.Instance.channel;
    public static string PackageName => GameManager.Instance.packageName;

    protected override void Init() => encrypted = !(Uri.TryCreate(GameApiUrl, UriKind.Absolute, out var url) && url.IsLoopback);

    static string Now => $"{Common.ConvertDateTimeToInt(DateTime.Now)}";

    void Query<T>(Action<T>? action, string operation, params ReadOnlySpan<UrlPara> own) where T : BaseResponse, new() => QueryAs(device: null, action, operation, own);

    /// <summary>Says beside the values which device asks.</summary>
    void QueryAs<T>(string? device, Action<T>? action, string operation, params ReadOnlySpan<UrlPara> own) where T : BaseResponse, new() =>
        Query(action, encrypted, GameApiUrl, operation, [new("gameId", GameId), .. own, new("time", Now)], device);

    static void Query<T>(Action<T>? action, bool encrypted, string url, string operation, UrlPara[] paras, string? device) where T : BaseResponse, new()
    {
        // Signed as they are, but sent so that no value can end early or become two.
        var sign = Common.GetMD5String(Utils.ConvertUrlParasToSignString(paras) + Common.s_strVerifyKey).ToLowerInvariant();
        var body = $"{Utils.ConvertUrlParasToString([.. paras.Select(static para => para with { value = Escape($"{para.value}") })])}&sign={sign}";
        if (encrypted) body = Common.AESEncrypt(body);
        WebManager.Post((ok, text) =>
        {
            var answer = ok ? Read<T>(text, encrypted) : new() { res = (int)EnumResponseCode.Other, msg = text };
            action?.Invoke(answer);
        }, $"{url.TrimEnd('/')}/{operation}", body, beside: device == null ? null : (DeviceHeader, WriteDevice(device, sign)));
    }

    /// <summary>Coded, as whoever knows a device can play as its guest, and signed together with its request, so that it fits no other.</summary>
    static string WriteDevice(string device, string sign) =>
        Common.AESEncrypt(Common.GetMD5String(device + sign + Common.s_strVerifyKey).ToLowerInvariant() + device);

    static string Escape(string value) => value.Replace("%", "%25").Replace("&", "%26").Replace("+", "%2B");

    /// <summary>Who refuses something has nothing to say in the other fields. None there is as good as a missing one.</summary>
    static void KeepDefaults(JsonTypeInfo type)
    {
        foreach (var property in type.Properties)
        {
            if (property.Set is not { } set) continue;
            property.Set = (answer, value) =>
            {
                if (value != null) set(answer, value);
            };
        }
    }

    static T Read<T>(string text, bool encrypted) where T : BaseResponse, new()
    {
        try
        {
            if (encrypted) text = Common.AESDecrypt(text);
            return JsonSerializer.Deserialize<T>(text, Answers) ?? throw new JsonException("there is no answer");
        }
        catch (Exception e)
        {
            Logger.Exception(e);
            return new() { res = (int)EnumResponseCode.Other, msg = e.Message };
        }
    }
}
