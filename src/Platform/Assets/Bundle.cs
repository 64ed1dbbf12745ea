namespace Skarn.Platform;

/// <summary>
/// One open bundle file: named assets in order. References into other bundles find those that are open; open the
/// dependencies that the manifest lists before taking assets.
/// </summary>
public sealed class Bundle
{
    public string Name => throw new NotImplementedException();

    /// <summary>Opens folder/name in the background.</summary>
    public static BundleLoad LoadFile(string folder, string name) => throw new NotImplementedException();

    /// <summary>Opens a bundle at once; throws a <see cref="ContentError"/> when it is cut or altered.</summary>
    public static Bundle Read(string name, ReadOnlyMemory<byte> file) => throw new NotImplementedException();

    /// <summary>The asset of that name and class.</summary>
    public AssetLoad Load(string asset, Type type) => throw new NotImplementedException();

    /// <summary>All assets of a class, in the bundle's order.</summary>
    public AssetLoad LoadAll(Type type) => throw new NotImplementedException();

    /// <summary>Replaces the scene; nodes that are kept across scenes stay.</summary>
    public SceneLoad LoadScene(string scene) => throw new NotImplementedException();

    /// <summary>Closes the bundle. Assets taken from it live on.</summary>
    public void Release() => throw new NotImplementedException();
}
