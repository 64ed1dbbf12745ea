using System.Text.Encodings.Web;
using System.Text.Json;

namespace Skarn.Server;

/// <summary>What players write to those who run the game: a file each, beside the battles.</summary>
sealed class Papers(FileStore files, TimeProvider clock)
{
    const int Minute = 60_000;

    static readonly JsonSerializerOptions Readable = new() { WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly Allowance _ofOne = new(clock, most: 10, 10 * Minute);
    // However many write: the disk is for accounts.
    readonly Allowance _ofAll = new(clock, most: 500, Minute);
    int _count;

    /// <summary>False when somebody writes too much.</summary>
    public bool Keep(string kind, string uid, object content) => Keep(kind, uid, "json", () => JsonSerializer.SerializeToUtf8Bytes(content, Readable));

    public bool Keep(string kind, string uid, string extension, Func<byte[]> content)
    {
        if (!_ofOne.TrySpend(uid) || !_ofAll.TrySpend("")) return false;
        files.Write($"{kind}-{clock.GetLocalNow():yyyyMMdd-HHmmss}-{_count++ % 1000:000}.{extension}", content);
        return true;
    }
}
