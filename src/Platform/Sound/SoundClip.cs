using System.Runtime.InteropServices;

namespace Skarn.Platform;

/// <summary>The samples of one sound, with one or two channels.</summary>
public sealed class SoundClip(int channels, short[] samples) : Asset
{
    /// <summary>Samples a second of every clip and of all that is mixed, so that nothing is converted while it plays.</summary>
    public const int Rate = 32000;

    public int Channels => channels;
    public ReadOnlySpan<short> Samples => samples;
    /// <summary>In seconds.</summary>
    public float Length => samples.Length / channels / (float)Rate;

    internal static SoundClip Read(AssetReader reader)
    {
        var payload = reader.Payload.Span;
        if (payload is not [1 or 2, 0, ..]) throw new InvalidDataException("this is no sound");
        return new(payload[0], MemoryMarshal.Cast<byte, short>(payload[2..]).ToArray());
    }

    /// <summary>As bundles hold it: the number of channels, then little-endian samples, left before right.</summary>
    public byte[] Write() => [(byte)channels, 0, .. MemoryMarshal.AsBytes(Samples)];
}
