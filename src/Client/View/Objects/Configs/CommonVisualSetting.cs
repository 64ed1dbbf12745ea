/*
 * Registers for preloading on creation only when it has a config, then adds the config's entries
 * before pool objects are made from them.
 */
namespace Skarn.Client;

/// <summary>Brings a <see cref="CommonVisualConfig"/> into a battle's scene.</summary>
public sealed class CommonVisualSetting : Component, IPreloadHandle
{
    public CommonVisualConfig? m_data;

    /// <summary>
    /// Without a config it counts as done.
    /// </summary>
    public float Progress => m_data?.preloadProgress ?? 1;

    protected override void OnCreated()
    {
        if (m_data != null) Register();
    }

    public void Register() => PreloadManager.Add(this);

    public Steps Preload()
    {
        if (m_data == null) return ContentTables.Nothing();
        m_data.OnAdd();
        return m_data.Preload();
    }
}
