using System.Collections;

namespace Skarn.Platform;

/// <summary>Members that hold assets, or nodes and components of templates, are written as the asset's name.</summary>
static class ContentReference
{
    public static bool IsReference(Type type) =>
        type.IsAssignableTo(typeof(Asset)) || type == typeof(Node) || type.IsAssignableTo(typeof(Component));

    /// <summary>The class of assets that an array or list holds; none for any other type.</summary>
    public static Type? ListedAsset(Type type)
    {
        var listed = type.IsArray ? type.GetElementType() : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GenericTypeArguments[0] : null;
        return listed?.IsAssignableTo(typeof(Asset)) == true ? listed : null;
    }

    public static object? Read(AssetReader asset, Type type, string name, int line)
    {
        if (name == "") return null;
        if (type.IsAssignableTo(typeof(Asset))) return asset.Refer(type, name, line);
        var root = asset.Refer<Template>(name, line)?.Root;
        if (root is null || type == typeof(Node)) return root;
        var component = root.Components.FirstOrDefault(type.IsInstanceOfType);
        if (component is null) asset.Report($"the template '{name}' has no {type.Name}", line);
        return component;
    }

    /// <summary>An array or list of assets; a name with "*" stands for all that fit in the same bundle.</summary>
    public static object ReadList(AssetReader asset, Type listType, Type listed, IEnumerable<(string? Name, int Line)> names)
    {
        var found = new List<Asset?>();
        foreach (var (name, line) in names)
        {
            if (name is null) found.Add(null);
            else if (name.Contains('*')) found.AddRange(asset.ReferAll(listed, name, line));
            else found.Add(asset.Refer(listed, name, line));
        }
        var array = Array.CreateInstance(listed, found.Count);
        ((ICollection)found).CopyTo(array, 0);
        return listType.IsArray ? array : Activator.CreateInstance(listType, array)!;
    }
}
