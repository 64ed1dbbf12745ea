using System.Runtime.InteropServices;

namespace Skarn.ContentBuilder;

/// <summary>A clip as a WAV file, so that authors can hear it.</summary>
static class SoundFile
{
    const int HeadLength = 36, SampleLength = 2;

    public static void Save(string bundles, string clipName, string path)
    {
        var parts = clipName.Split(':');
        var clip = new BundleSet().Open(parts[0], File.ReadAllBytes(Path.Combine(bundles, parts[0])))!.Take<SoundClip>(parts[1])!;
        var data = MemoryMarshal.AsBytes(clip.Samples);
        using var file = new BinaryWriter(File.Create(path));
        file.Write("RIFF"u8);
        file.Write(HeadLength + data.Length);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)clip.Channels);
        file.Write(SoundClip.Rate);
        file.Write(SoundClip.Rate * clip.Channels * SampleLength);
        file.Write((short)(clip.Channels * SampleLength));
        file.Write((short)(SampleLength * 8));
        file.Write("data"u8);
        file.Write(data.Length);
        file.Write(data);
    }
}
