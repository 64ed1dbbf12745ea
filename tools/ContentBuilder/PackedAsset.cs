namespace Skarn.ContentBuilder;

/// <summary>What the game will find under this name and class.</summary>
public sealed record PackedAsset(string Name, Type Type, byte[] Payload)
{
    /// <summary>Another one than its file belongs to. Results that are kept forget it.</summary>
    public string? Bundle { get; init; }

    /// <summary>For a payload that is not the file's own text: the lines from which it was made, to name the right one when the payload turns out to be faulty.</summary>
    public IReadOnlyList<RecipeLine>? Lines { get; init; }

    internal BundleEntry Entry => new(Name, Type.Name, Payload);

    /// <summary>The authored line that writes one of these names; where only one can be to blame, that one.</summary>
    internal RecipeLine? LineOf(params string[] names) => Lines is [var only] ? only : Lines?.FirstOrDefault(line => names.Any(line.Has));
}
