using System.Reflection;

namespace Skarn.Platform;

/// <summary>
/// The closed set of classes that content can name: asset classes with their readers, and the components, data assets and
/// <see cref="AuthoredAttribute">authored</see> classes of the program's own assemblies. Nothing else is ever made from a file.
/// </summary>
public static class AssetTypes
{
    static AssetTypes()
    {
        // One line for each asset class that is no data asset.
        Add(reader => new TextAsset(reader.Text));
        Add(reader => new BinaryAsset(reader.Payload));
        AddFrom(typeof(AssetTypes).Assembly);
    }

    /// <summary>Lets bundles hold assets of this class; the reader turns a payload, as an importer wrote it, into the asset.</summary>
    public static void Add<T>(Func<AssetReader, T> read) where T : Asset => throw new NotImplementedException();

    /// <summary>Lets content name the components, data assets and authored classes of an assembly.</summary>
    public static void AddFrom(Assembly assembly) => throw new NotImplementedException();
}
