using System.Net.NetworkInformation;
using System.Runtime.InteropServices;

namespace Skarn.Platform;

public enum GraphicsKind { None, OpenGLES2, OpenGLES3, OpenGLCore, Direct3D11, Direct3D12, Metal, Vulkan, Desktop }

public enum NetworkKind { None, Carrier, Local }

/// <summary>What the device says of itself. Tests and the back end put figures of their own in place of <see cref="Read"/>.</summary>
public sealed record DeviceFigures
{
    static readonly string[] SoftwareRenderers = ["llvmpipe", "softpipe", "software", "basic render"];

    /// <summary>Reads the figures afresh.</summary>
    public static Func<DeviceFigures> Read { get; set; } = static () => new();

    public int ProcessorCount { get; init; } = Environment.ProcessorCount;
    /// <summary>In MHz; 0 when it is not known.</summary>
    public int ProcessorFrequency { get; init; }
    public string ProcessorType { get; init; } = RuntimeInformation.ProcessArchitecture.ToString();
    /// <summary>In MB.</summary>
    public int SystemMemory { get; init; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);
    public string OperatingSystem { get; init; } = RuntimeInformation.OSDescription;
    public string DeviceName { get; init; } = Environment.MachineName;

    public GraphicsKind GraphicsKind { get; init; } = GraphicsKind.Desktop;
    public string GraphicsName { get; init; } = "";
    public string GraphicsVendor { get; init; } = "";
    public string GraphicsVersion { get; init; } = "";
    /// <summary>In MB; 0 when it is not known.</summary>
    public int GraphicsMemory { get; init; }
    public int ShaderLevel { get; init; } = 45;
    public int MaxTextureSize { get; init; } = 8192;
    public bool SupportsInstancing { get; init; } = true;
    public bool SupportsImageEffects { get; init; } = true;

    public Battery Battery { get; init; } = Battery.Read();
    public NetworkKind Network { get; init; } = NetworkInterface.GetIsNetworkAvailable() ? NetworkKind.Local : NetworkKind.None;

    /// <summary>By the name that a renderer gives itself: whether the processor draws in place of a graphics card.</summary>
    public static bool DrawsByProcessor(string renderer) =>
        SoftwareRenderers.Any(name => renderer.Contains(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>"CHS", "CHT" or "ENU".</summary>
    public string Language { get; init; } = SystemLanguage.Read();

    /// <summary>Tells this device from others, always the same.</summary>
    public string Id { get => field ??= DeviceId.Read(); init; }
}
