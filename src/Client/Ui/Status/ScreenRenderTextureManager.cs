namespace Skarn.Client;

/// <summary>Textures as large as the screen by key: one shows in a window what a camera draws into it.</summary>
public static class ScreenRenderTextureManager
{
    static readonly Dictionary<string, Texture> m_RenderTextures = [];

    static ScreenRenderTextureManager() => Application.Ended += m_RenderTextures.Clear;

    /// <summary>Made when it is first asked for; it keeps the size that the screen has then.</summary>
    public static Texture? Get(string? key) =>
        string.IsNullOrEmpty(key) ? null : m_RenderTextures.TryGetValue(key, out var texture) ? texture : m_RenderTextures[key] = CreateRenderTexture();

    public static Texture CreateRenderTexture() => SceneView.Current.Textures.Take(Screen.Width, Screen.Height);

    public static void Release(string key)
    {
        if (m_RenderTextures.Remove(key, out var texture)) SceneView.Current.Textures.Return(texture);
    }
}
