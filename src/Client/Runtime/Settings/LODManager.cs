namespace Skarn.Client;

/// <summary>Measures the device once: nobody can choose a quality that it could not show.</summary>
public static class LODManager
{
    const int leastMemory = 3001;
    const int slowProcessorFrequency = 2500;
    const int processorsForHigh = 4;

    static LODType m_systemLod = LODType.Low, m_lod = LODType.Low;
    static DeviceFigures? m_device;

    static DeviceFigures device => m_device ??= DeviceFigures.Read();

    /// <summary>The device's own level.</summary>
    public static LODType systemLod => m_systemLod;

    /// <summary>The present one, which follows the chosen quality.</summary>
    public static LODType lod => m_lod;

    public static bool supportGpuInstance =>
        device is { SupportsInstancing: true, GraphicsKind: not (GraphicsKind.OpenGLES2 or GraphicsKind.OpenGLES3 or GraphicsKind.OpenGLCore) };

    static bool supportsEffects =>
        device is { SupportsImageEffects: true, GraphicsKind: GraphicsKind.Direct3D11 or GraphicsKind.Direct3D12 or GraphicsKind.Metal or GraphicsKind.Vulkan or GraphicsKind.Desktop };

    /// <summary>Once, before the first scene.</summary>
    public static void Initialize()
    {
        m_device = DeviceFigures.Read();
        PrintSystemInfo();
        m_lod = m_systemLod = Measure();
        CheckGameQualitySetting();
        Logger.Debug("系统性能级别为 " + m_systemLod);
    }

    static LODType Measure()
    {
        // Some devices do not tell their frequency.
        var isSlow = device.ProcessorFrequency is > 0 and <= slowProcessorFrequency;
        if (GetTotalMemory() < leastMemory || isSlow || !supportsEffects) return LODType.Low;
        return device.ProcessorCount >= processorsForHigh && supportGpuInstance ? LODType.High : LODType.Middle;
    }

    /// <summary>In MB.</summary>
    public static int GetTotalMemory() => device.SystemMemory;

    /// <summary>Never better than the device's own.</summary>
    public static void SetLod(LODType level)
    {
        m_lod = level < m_systemLod ? m_systemLod : level;
        Logger.Debug("性能级别设置为 " + m_lod);
    }

    /// <summary>Whether something that needs this level may run.</summary>
    public static bool CheckLOD(LODType level) => level >= m_lod;

    public static GameSetting.GameQuality GetQualityFromSystemLod() => GameSetting.GameQuality.Good - (int)m_systemLod;

    /// <summary>Brings the chosen quality into force, or the best one when nobody has chosen or the device cannot do that much.</summary>
    public static void CheckGameQualitySetting()
    {
        var best = GetQualityFromSystemLod();
        GameSetting.gameQuality = GameSetting.hasGameQuality && GameSetting.gameQuality < best ? GameSetting.gameQuality : best;
    }

    public static void PrintSystemInfo()
    {
        Logger.Debug("输出性能参数开始");
        Logger.Debug("processorCount " + device.ProcessorCount);
        Logger.Debug("processorFrequency " + device.ProcessorFrequency);
        Logger.Debug("systemMemorySize " + GetTotalMemory());
        Logger.Debug("graphicsDeviceType " + device.GraphicsKind);
        Logger.Debug("graphicsMemorySize " + device.GraphicsMemory);
        Logger.Debug("graphicsMultiThreaded " + false);
        Logger.Debug("supportsInstancing " + device.SupportsInstancing);
        Logger.Debug("supportsImageEffects " + device.SupportsImageEffects);
        Logger.Debug("npotSupportFull");
        Logger.Debug("graphicsShaderLevel " + device.ShaderLevel);
        Logger.Debug("maxTextureSize " + device.MaxTextureSize);
        Logger.Debug("输出性能参数结束");
    }
}
