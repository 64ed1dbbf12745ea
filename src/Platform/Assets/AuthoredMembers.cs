using System.Reflection;
using System.Text.Json.Serialization;

namespace Skarn.Platform;

/// <summary>One field or property that content can write.</summary>
sealed record AuthoredMember(string Name, Type Type, MemberInfo Info, Func<object, object?> Get, Action<object, object?> Set, bool IsShorthand = false);

/// <summary>
/// The members of a class that content can write and clones copy: public fields and properties with a public setter, and
/// hidden ones marked <see cref="JsonIncludeAttribute"/>; never those marked <see cref="JsonIgnoreAttribute"/>.
/// </summary>
sealed class AuthoredMembers
{
    static readonly Dictionary<Type, AuthoredMembers> Known = [];

    readonly Dictionary<string, AuthoredMember> _exact = [];
    readonly Dictionary<string, AuthoredMember> _anyCase = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>It is a plain class or struct that content writes inside others.</summary>
    public bool IsAuthored { get; }

    /// <summary>What clones copy. Base classes first, each in the order of its source; events last, as setting a value may raise them.</summary>
    public AuthoredMember[] Copied { get; }

    public static AuthoredMembers Of(Type type)
    {
        lock (Known) return Known.TryGetValue(type, out var members) ? members : Known[type] = new(type);
    }

    AuthoredMembers(Type type)
    {
        IsAuthored = type.IsDefined(typeof(AuthoredAttribute), inherit: true);
        List<AuthoredMember> all = [];
        for (var declaring = type; declaring is not null && declaring != typeof(object); declaring = declaring.BaseType)
            all.InsertRange(0, DeclaredBy(declaring));
        foreach (var member in all)
        {
            _exact[member.Name] = member;
            _anyCase[member.Name] = member;
        }
        Copied = [.. _exact.Values.Where(static member => !member.IsShorthand).OrderBy(static member => member.Type.IsAssignableTo(typeof(EventList)))];
    }

    /// <summary>By its exact name, else by the same name in other letters' case.</summary>
    public AuthoredMember? Find(string name) => _exact.GetValueOrDefault(name) ?? _anyCase.GetValueOrDefault(name);

    static IEnumerable<AuthoredMember> DeclaredBy(Type type)
    {
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        foreach (var member in type.GetMembers(Own).OrderBy(static member => member.MetadataToken))
        {
            if (member.IsDefined(typeof(JsonIgnoreAttribute))) continue;
            var marked = member.IsDefined(typeof(JsonIncludeAttribute));
            switch (member)
            {
                case FieldInfo { IsInitOnly: false } field when field.IsPublic || marked:
                    yield return new(field.Name, field.FieldType, field, field.GetValue, field.SetValue);
                    break;
                case PropertyInfo { CanRead: true, CanWrite: true } property when marked || property is { GetMethod.IsPublic: true, SetMethod.IsPublic: true }:
                    if (property.GetIndexParameters().Length == 0) yield return Describe(property);
                    break;
            }
        }
    }

    static AuthoredMember Describe(PropertyInfo property) => new(property.Name, property.PropertyType, property,
        owner => property.GetValue(owner, BindingFlags.DoNotWrapExceptions, null, null, null),
        (owner, value) => property.SetValue(owner, value, BindingFlags.DoNotWrapExceptions, null, null, null),
        property.IsDefined(typeof(ShorthandAttribute)));
}
