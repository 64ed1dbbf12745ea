using System.Reflection;

namespace Skarn.Platform;

/// <summary>
/// The closed set of classes that content can name: asset classes with their readers, and the components, data assets and
/// <see cref="AuthoredAttribute">authored</see> classes of the program's own assemblies. Nothing else is ever made from a file.
/// </summary>
public static class AssetTypes
{
    sealed record Known(Type Type, Func<AssetReader, Asset?>? Read);

    static readonly Dictionary<string, Known> Types = [];

    static AssetTypes()
    {
        // One line for each asset class that is no data asset.
        Add(reader => new TextAsset(reader.Text));
        Add(reader => new BinaryAsset(reader.Payload));
        Add(TemplateReader.Read);
        Add(ModelFile.Read);
        Add(ModelFile.ReadClip);
        Add(TimelineReader.Read);
        Add(AnimatorReader.Read);
        Add(UiAssets.ReadTexture);
        Add(UiAssets.ReadSprite);
        Add(reader => new Font(reader.Text));
        Add(SoundClip.Read);
        AddFrom(typeof(AssetTypes).Assembly);
    }

    /// <summary>Lets bundles hold assets of this class; the reader turns a payload, as an importer wrote it, into the asset.</summary>
    public static void Add<T>(Func<AssetReader, T?> read) where T : Asset => Add(new Known(typeof(T), read));

    /// <summary>Lets content name the components, data assets and authored classes of an assembly.</summary>
    public static void AddFrom(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
            if (!type.IsAbstract && !type.IsGenericTypeDefinition && CanName(type)) Add(type);
    }

    // Authored classes inside others are known by the member that holds them; half of them are called Item or Entry.
    static bool CanName(Type type) =>
        type.IsAssignableTo(typeof(DataAsset)) || type.IsAssignableTo(typeof(Component)) || (!type.IsNested && type.IsDefined(typeof(AuthoredAttribute), inherit: true));

    /// <summary>Lets content name one class.</summary>
    public static void Add(Type type) =>
        Add(new Known(type, type.IsAssignableTo(typeof(DataAsset)) ? reader => DataAssetReader.Read(type, reader) : null));

    static void Add(Known known)
    {
        if (!Types.TryAdd(known.Type.Name, known) && Types[known.Type.Name].Type != known.Type)
            throw new InvalidOperationException($"Content cannot tell {known.Type} from {Types[known.Type.Name].Type}");
    }

    /// <summary>None for a name that the program does not know.</summary>
    public static Type? Find(string name) => Types.GetValueOrDefault(name)?.Type;

    internal static Func<AssetReader, Asset?>? ReaderOf(string name) => Types.GetValueOrDefault(name)?.Read;
}
