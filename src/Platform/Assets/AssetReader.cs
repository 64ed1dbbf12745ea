namespace Skarn.Platform;

/// <summary>One packed asset while it is read: its payload, and the way to the assets it refers to.</summary>
public sealed class AssetReader
{
    public string Name => throw new NotImplementedException();
    public ReadOnlyMemory<byte> Payload => throw new NotImplementedException();
    public string Text => throw new NotImplementedException();

    /// <summary>The payload as little-endian numbers and texts.</summary>
    public BinaryReader Open() => throw new NotImplementedException();

    /// <summary>
    /// Another asset: "name" in the same bundle or "bundle:name". A missing one is reported with the line and gives none.
    /// </summary>
    public T? Refer<T>(string reference, int line = 0) where T : Asset => throw new NotImplementedException();

    /// <summary>Reports a fault of the content at this asset; reading goes on.</summary>
    public void Report(string message, int line = 0) => throw new NotImplementedException();
}
