using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;
using System.Text;

namespace Skarn.Platform;

/// <summary>One packed asset while it is read: its payload, and the way to the assets it refers to.</summary>
public sealed class AssetReader
{
    readonly Bundle _bundle;

    internal AssetReader(Bundle bundle, BundleEntry entry)
    {
        _bundle = bundle;
        Name = entry.Name;
        // Some editors put a byte order mark before a text.
        Payload = entry.Payload.Span.StartsWith("\uFEFF"u8) ? entry.Payload[3..] : entry.Payload;
    }

    public string Name { get; }
    public ReadOnlyMemory<byte> Payload { get; }
    public string Text => Encoding.UTF8.GetString(Payload.Span);

    /// <summary>The payload as little-endian numbers and texts.</summary>
    public BinaryReader Open()
    {
        MemoryMarshal.TryGetArray(Payload, out var bytes);
        return new(new MemoryStream(bytes.Array!, bytes.Offset, bytes.Count, writable: false));
    }

    /// <summary>
    /// Another asset: "name" in the same bundle or "bundle:name". A missing one is reported with the line and gives none.
    /// </summary>
    public T? Refer<T>(string reference, int line = 0) where T : Asset => (T?)Refer(typeof(T), reference, line);

    public Asset? Refer(Type type, string reference, int line = 0)
    {
        if (!TryFindBundle(reference, line, out var bundle, out var name)) return null;
        if (bundle.Find(name, type) is not { } index) Report($"there is no {type.Name} '{reference}'", line);
        else if (bundle.IsReading(index)) Report($"'{reference}' refers back to this asset", line);
        else return bundle.Read(index);
        return null;
    }

    /// <summary>All assets of a class in one bundle whose names fit a pattern with "*", in the bundle's order.</summary>
    public IEnumerable<Asset?> ReferAll(Type type, string pattern, int line = 0) =>
        TryFindBundle(pattern, line, out var bundle, out var names) ? bundle.FindAll(type, names).Select(name => Refer(type, $"{bundle.Name}:{name}", line)) : [];

    bool TryFindBundle(string reference, int line, [NotNullWhen(true)] out Bundle? bundle, out string name)
    {
        var colon = reference.IndexOf(':');
        name = reference[(colon + 1)..];
        bundle = colon < 0 ? _bundle : _bundle.Other(reference[..colon]);
        if (bundle is null) Report($"'{reference}' lies in a bundle that does not exist or is not open", line);
        return bundle is not null;
    }

    /// <summary>Reports a fault of the content at this asset; reading goes on.</summary>
    public void Report(string message, int line = 0) => _bundle.Report(Name, message, line);
}
