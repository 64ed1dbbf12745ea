namespace Skarn.Platform;

/// <summary>A set of layers. As text: their names with spaces between them, or "All".</summary>
public readonly record struct LayerMask(uint Bits) : IParsable<LayerMask>
{
    public static readonly LayerMask All = new(uint.MaxValue);

    public static LayerMask Of(params ReadOnlySpan<Layer> layers)
    {
        var bits = 0u;
        foreach (var layer in layers) bits |= 1u << (int)layer;
        return new(bits);
    }

    public bool Contains(Layer layer) => (Bits & 1u << (int)layer) != 0;
    public LayerMask With(Layer layer) => new(Bits | 1u << (int)layer);
    public LayerMask Without(Layer layer) => new(Bits & ~(1u << (int)layer));

    public static bool TryParse(string? text, IFormatProvider? provider, out LayerMask mask)
    {
        mask = default;
        if (text is null) return false;
        foreach (var name in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (name == "All") mask = All;
            else if (Enum.TryParse<Layer>(name, out var layer)) mask = mask.With(layer);
            else return false;
        }
        return true;
    }

    public static LayerMask Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var mask) ? mask : throw new FormatException($"'{text}' names no layers");
}
