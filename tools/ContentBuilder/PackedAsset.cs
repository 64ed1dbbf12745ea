namespace Skarn.ContentBuilder;

/// <summary>What the game will find under this name and class.</summary>
public sealed record PackedAsset(string Name, Type Type, byte[] Payload)
{
    /// <summary>Another one than its file belongs to. Results that are kept forget it.</summary>
    public string? Bundle { get; init; }

    /// <summary>For a payload that is not the file's own text: the line from which it was made, to name it when the payload turns out to be faulty.</summary>
    public int? Line { get; init; }

    internal BundleEntry Entry => new(Name, Type.Name, Payload);
}
