using System.Text;

namespace Skarn.Net.Tests;

/// <summary>Bytes as a reader can check them: "0A 'text' FF" is one byte, four characters, one byte.</summary>
static class Hex
{
    public static byte[] Bytes(string text)
    {
        var bytes = new List<byte>();
        var parts = text.Split('\'');
        for (var index = 0; index < parts.Length; index++)
        {
            bytes.AddRange(index % 2 == 1 ? Encoding.UTF8.GetBytes(parts[index]) : Convert.FromHexString(parts[index].Replace(" ", "")));
        }
        return [.. bytes];
    }
}
