using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>What the update server says is the newest.</summary>
public sealed record TargetVersionInfo
{
    /// <summary>A null where a value belongs makes the answer unusable, not the update.</summary>
    static readonly JsonSerializerOptions Strict = new() { RespectNullableAnnotations = true };

    /// <summary>The client that the resources belong to.</summary>
    public string clientVersion { get; init; } = Application.Version;
    public int resVersion { get; init; }
    /// <summary>Where the newest client is to be had, by channel; "default" for all others.</summary>
    public Dictionary<string, string> latestAppUrls { get; init; } = [];
    /// <summary>The hash of the version's manifest in hexadecimal digits; a server may leave it out.</summary>
    public string manifestHash { get; init; } = "";
    /// <summary>All of the above once more, as the text that was signed. Clients without a key read only the values.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] public string? signed { get; init; }
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] public string? signature { get; init; }

    public TargetVersionInfo Sign(ECDsa key)
    {
        var text = JsonSerializer.Serialize(this);
        return this with { signed = text, signature = Convert.ToBase64String(key.SignData(Encoding.UTF8.GetBytes(text), HashAlgorithmName.SHA256)) };
    }

    /// <summary>
    /// Throws a <see cref="JsonException"/> for what makes no sense and a <see cref="CryptographicException"/> for what the owner of the key has
    /// not signed. Without a key anything is believed.
    /// </summary>
    public static TargetVersionInfo Read(ReadOnlySpan<byte> file, string updateKey)
    {
        var info = Read(file);
        if (updateKey == "") return info;
        using var key = ECDsa.Create();
        key.ImportSubjectPublicKeyInfo(FromBase64(updateKey), out _);
        var text = Encoding.UTF8.GetBytes(info.signed ?? "");
        if (!key.VerifyData(text, FromBase64(info.signature ?? ""), HashAlgorithmName.SHA256)) throw new CryptographicException("the version is not signed with the key of this game");
        return Read(text);
    }

    static TargetVersionInfo Read(ReadOnlySpan<byte> file) => JsonSerializer.Deserialize<TargetVersionInfo>(file, Strict) ?? throw new JsonException("it is empty");

    static byte[] FromBase64(string text)
    {
        var bytes = new byte[text.Length];
        return Convert.TryFromBase64String(text, bytes, out var length) ? bytes[..length] : throw new CryptographicException("a key or signature is no base64");
    }
}
