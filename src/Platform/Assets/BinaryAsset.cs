namespace Skarn.Platform;

/// <summary>Plain bytes as they were written.</summary>
public sealed class BinaryAsset(ReadOnlyMemory<byte> data) : Asset
{
    public ReadOnlyMemory<byte> Data => data;
}
