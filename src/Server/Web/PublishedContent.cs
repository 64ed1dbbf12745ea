using System.Buffers;
using System.Net.Http.Headers;
using System.Text;
using System.Text.Json;

namespace Skarn.Server;

/// <summary>A folder of content versions, as the builder publishes them, for whoever asks for a file of it.</summary>
sealed class PublishedContent(string folder)
{
    public const string Root = "/content/";

    const int Part = 0x10000;

    readonly string _folder = Path.GetFullPath(folder);

    /// <summary>Answers a GET or HEAD, also for the rest of a file from some byte on. Each part that the client has taken is told.</summary>
    public async Task Answer(WebHead head, Stream stream, Action onTaken, CancellationToken patience)
    {
        await using var file = Open(head.Path);
        if (file == null)
        {
            await Write("404 Not Found", 0);
            return;
        }
        var start = RangeHeaderValue.TryParse(head["Range"], out var range) && range.Ranges is { Count: 1 } ranges && ranges.First() is { From: { } from, To: null } ? from : 0;
        if (start == 0)
        {
            await Write("200 OK", file.Length);
        }
        else if (start < file.Length)
        {
            file.Position = start;
            await Write("206 Partial Content", file.Length - start, $"Content-Range: bytes {start}-{file.Length - 1}/{file.Length}\r\n");
        }
        else
        {
            await Write("416 Range Not Satisfiable", 0, $"Content-Range: bytes */{file.Length}\r\n");
            return;
        }
        if (head.Method == "HEAD") return;
        // From the pool, or those who come and read nothing would leave much behind.
        var part = ArrayPool<byte>.Shared.Rent(Part);
        try
        {
            while (await file.ReadAsync(part, patience) is > 0 and var count)
            {
                await stream.WriteAsync(part.AsMemory(0, count), patience);
                onTaken();
            }
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(part);
        }

        async Task Write(string status, long length, string more = "") =>
            await stream.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Type: application/octet-stream\r\nContent-Length: {length}\r\n{more}\r\n"), patience);
    }

    /// <summary>None for anything that is not below the folder.</summary>
    FileStream? Open(string path)
    {
        if (!path.StartsWith(Root, StringComparison.Ordinal)) return null;
        var name = Uri.UnescapeDataString(path[Root.Length..]);
        // A colon would name a drive or a hidden stream on Windows. What begins with a dot is still being written.
        if (name.AsSpan().ContainsAny("\\:\0") || name.Split('/').Any(static part => part == "" || part[0] == '.')) return null;
        try
        {
            return new(Path.Combine(_folder, name), FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>The newest version, 0 when there is none.</summary>
    public int FindNewest()
    {
        try
        {
            return Directory.GetDirectories(_folder).Select(static platform => Path.Combine(platform, "versionInfo.json")).Where(File.Exists).Select(Read).DefaultIfEmpty().Max();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            Logger.Warning("published content: " + e.Message);
            return 0;
        }

        static int Read(string file) => JsonSerializer.Deserialize<VersionInfo>(File.ReadAllBytes(file))?.resVersion ?? 0;
    }

    sealed record VersionInfo(int resVersion);
}
