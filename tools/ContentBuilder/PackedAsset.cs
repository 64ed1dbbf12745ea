namespace Skarn.ContentBuilder;

/// <summary>What the game will find under this name and class.</summary>
public sealed record PackedAsset(string Name, Type Type, byte[] Payload)
{
    internal BundleEntry Entry => new(Name, Type.Name, Payload);
}
