using System.Text;

namespace Skarn.Server;

/// <summary>What a web request begins with; the rest is what has come already of its body.</summary>
sealed record WebHead(string Method, string Path, string[] Lines, ReadOnlyMemory<byte> Rest)
{
    const int Length = 0x1000;

    static readonly byte[] End = "\r\n\r\n"u8.ToArray();

    /// <summary>Empty when the header is missing.</summary>
    public string this[string header] =>
        Lines.Skip(1).FirstOrDefault(line => line.StartsWith(header + ":", StringComparison.OrdinalIgnoreCase))?[(header.Length + 1)..].Trim() ?? "";

    public static async Task<WebHead> Read(Stream stream, CancellationToken patience)
    {
        var buffer = new byte[Length];
        var (count, end) = (0, -1);
        while ((end = buffer.AsSpan(0, count).IndexOf(End)) < 0)
        {
            if (count == buffer.Length) throw new WebRefusal("431 Request Header Fields Too Large");
            if (await stream.ReadAsync(buffer.AsMemory(count), patience) is not (> 0 and var more)) throw new EndOfStreamException();
            count += more;
        }
        var lines = Encoding.ASCII.GetString(buffer, 0, end).Split("\r\n");
        return lines[0].Split(' ') is [var method, var path, _] ? new(method, path, lines, buffer.AsMemory((end + End.Length)..count)) : throw new WebRefusal("405 Method Not Allowed");
    }
}

/// <summary>The request deserves no more than a status.</summary>
sealed class WebRefusal(string status) : Exception(status);
