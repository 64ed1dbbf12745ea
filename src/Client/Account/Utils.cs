using System.Security.Cryptography;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Skarn.Client;

/// <summary>What the servers hear of this device, and what players read of the servers' texts.</summary>
public static partial class Utils
{
    static readonly JsonSerializerOptions Readable = new() { WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    internal static readonly JsonSerializerOptions Compact = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Tells this device from others, always the same.</summary>
    public static string GetIdentifier() => DeviceFigures.Read().Id;

    /// <summary>As JSON. Readers rely on every member and on their order.</summary>
    public static string GetSysInfo() => Describe(GetIdentifier());

    /// <summary>The same for the lobby, whose log and game masters may read it: whoever has the identifier can log in as the guest who plays here.</summary>
    public static string GetPublicSysInfo() => Describe(Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(GetIdentifier()))));

    static string Describe(string identifier)
    {
        var device = DeviceFigures.Read();
        return new JsonObject
        {
            ["supportsRawShadowDepthSampling"] = true,
            ["supportsMotionVectors"] = false,
            ["supportsRenderToCubemap"] = false,
            ["supportsImageEffects"] = device.SupportsImageEffects,
            ["supports3DTextures"] = true,
            ["supports2DArrayTextures"] = true,
            ["supports3DRenderTextures"] = false,
            ["supportsCubemapArrayTextures"] = false,
            ["copyTextureSupport"] = 0,
            ["supportsComputeShaders"] = false,
            ["supportsInstancing"] = device.SupportsInstancing,
            ["supportsHardwareQuadTopology"] = false,
            ["supports32bitsIndexBuffer"] = true,
            ["supportsSparseTextures"] = false,
            ["supportedRenderTargetCount"] = 8,
            ["supportsMultisampledTextures"] = 1,
            ["supportsMultisampleAutoResolve"] = false,
            ["supportsTextureWrapMirrorOnce"] = 0,
            ["usesReversedZBuffer"] = false,
            ["npotSupport"] = 2,
            ["maxTextureSize"] = device.MaxTextureSize,
            ["maxCubemapSize"] = device.MaxTextureSize,
            ["supportsAsyncCompute"] = false,
            ["supportsGPUFence"] = false,
            ["supportsAsyncGPUReadback"] = false,
            ["supportsMipStreaming"] = false,
            ["supportsShadows"] = true,
            ["graphicsMultiThreaded"] = false,
            ["graphicsShaderLevel"] = device.ShaderLevel,
            ["graphicsDeviceVersion"] = device.GraphicsVersion,
            ["batteryLevel"] = device.Battery.Level,
            ["batteryStatus"] = (int)device.Battery.Status,
            ["operatingSystem"] = device.OperatingSystem,
            ["operatingSystemFamily"] = PlatformName.All.Index().First(static system => system.Item == PlatformName.Current).Index,
            ["processorType"] = device.ProcessorType,
            ["processorFrequency"] = device.ProcessorFrequency,
            ["processorCount"] = device.ProcessorCount,
            ["systemMemorySize"] = device.SystemMemory,
            ["deviceUniqueIdentifier"] = identifier,
            ["deviceModel"] = "Desktop",
            ["supportsAccelerometer"] = false,
            ["deviceName"] = device.DeviceName,
            ["supportsLocationService"] = false,
            ["graphicsUVStartsAtTop"] = false,
            ["graphicsDeviceType"] = (int)device.GraphicsKind,
            ["supportsGyroscope"] = false,
            ["graphicsDeviceID"] = 0,
            ["graphicsDeviceVendor"] = device.GraphicsVendor,
            ["graphicsDeviceVendorID"] = 0,
            ["graphicsMemorySize"] = device.GraphicsMemory,
            ["deviceType"] = 0,
            ["supportsAudio"] = SoundOutput.Current.HasDevice,
            ["supportsVibration"] = false,
            ["graphicsDeviceName"] = device.GraphicsName,
        }.ToJsonString(Readable);
    }

    /// <summary>A text key, or "@" before a key and what is put into its text, all parted by "|".</summary>
    public static string TransferServerText(string content)
    {
        if (!content.StartsWith('@')) return TextManager.GetText(content);
        return content[1..].Split('|') is [var key, .. var args] ? Format(key, args) : "";
    }

    /// <summary>A server's text with its values. One that does not fit them is shown as it is written.</summary>
    public static string Format(string key, object?[] args)
    {
        try
        {
            return args.Length > 0 ? TextManager.GetText(key, args) : TextManager.GetText(key);
        }
        catch (FormatException)
        {
            return TextManager.GetText(key);
        }
    }
}
