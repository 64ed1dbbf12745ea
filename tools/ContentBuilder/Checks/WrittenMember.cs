using System.Reflection;

namespace Skarn.ContentBuilder;

/// <summary>A field or property by its name in a source, whatever the case of its letters. Only texts and what holds them matter here.</summary>
sealed record WrittenMember(Type Owner, string Name, Type Type)
{
    const BindingFlags Any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public bool IsText => ItemType == typeof(string);

    /// <summary>What fills it, one by one: the listed class of an array or list.</summary>
    public Type ItemType => Type.IsArray ? Type.GetElementType()! : Type.IsGenericType && Type.GetGenericTypeDefinition() == typeof(List<>) ? Type.GenericTypeArguments[0] : Type;

    public static WrittenMember? Find(Type owner, string name) => Find(owner, name, Any) ?? Find(owner, name, Any | BindingFlags.IgnoreCase);

    static WrittenMember? Find(Type owner, string name, BindingFlags flags)
    {
        for (var type = owner; type is not null; type = type.BaseType)
        {
            if (type.GetField(name, flags) is { } field) return new(owner, field.Name, field.FieldType);
            if (type.GetProperty(name, flags) is { } property) return new(owner, property.Name, property.PropertyType);
        }
        return null;
    }
}
