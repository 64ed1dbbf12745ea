using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Skarn.Desktop;

/// <summary>Hands the mixed sound to the system's device. Where there is none, the game goes on in silence.</summary>
sealed unsafe class SoundDevice : IDisposable
{
    /// <summary>Raylib plays a stream that stands in the middle softer, by this factor.</summary>
    const float MiddleVolume = 0.6875f;

    // The system's sound thread knows no object.
    static SoundOutput _output = null!;

    public SoundDevice(SoundOutput output)
    {
        _output = output;
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady()) return;
        var stream = Raylib.LoadAudioStream(SoundClip.Rate, 32, 2);
        output.HasDevice = true;
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.SetAudioStreamVolume(stream, 1 / MiddleVolume);
        Raylib.PlayAudioStream(stream);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(void* samples, uint frames) => _output.Read(new(samples, (int)frames * 2));

    public void Dispose()
    {
        if (_output.HasDevice) Raylib.CloseAudioDevice();
        _output.HasDevice = false;
    }
}
