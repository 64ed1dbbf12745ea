using System.Text.Json;

namespace Skarn.Client;

public static partial class Utils
{
    /// <summary>What the signature of a request covers.</summary>
    public static string ConvertUrlParasToSignString(UrlPara[] paras) => string.Concat(from para in paras where para.sign select para.value);

    /// <summary>The body of a form, with the values as they stand.</summary>
    public static string ConvertUrlParasToString(UrlPara[] paras) => string.Join('&', from para in paras select $"{para.key}={para.value}");

    public static string ConvertUrlParasToJsonString(UrlPara[] paras)
    {
        if (paras.Length == 0) return "";
        return $"{{{string.Join(',', from para in paras select $"{Quote(para.key)}:{Quote($"{para.value}")}")}}}";

        static string Quote(string text) => JsonSerializer.Serialize(text, Compact);
    }
}
