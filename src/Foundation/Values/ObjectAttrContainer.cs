/*
 * Maps names to attributes and keeps them in order for walks, copies and texts. Changes to a value
 * are made on the ObjectAttr itself, and its handlers run only when someone calls its Invoke;
 * Reset here puts the defaults back without telling them.
 */
using System.Diagnostics.CodeAnalysis;

namespace Skarn.Foundation;

/// <summary>The attributes of an object, in the order in which they were added: texts and digests depend on it.</summary>
public sealed class ObjectAttrContainer
{
    readonly OrderedDictionary<string, ObjectAttr> attributes = [];

    public OrderedDictionary<string, ObjectAttr>.ValueCollection Values => attributes.Values;

    public ObjectAttr this[string name]
    {
        // Replacing a known name keeps its place, and a new name goes to the end. Add throws on a
        // known name instead.
        set => attributes[name] = value;
    }

    public void Add(string name, VarData defValue, bool privateVisible, bool publicVisible) =>
        attributes.Add(name, new(name, defValue, privateVisible, publicVisible));

    public bool TryGetValue(string name, [MaybeNullWhen(false)] out ObjectAttr attribute) => attributes.TryGetValue(name, out attribute);

    public bool ContainsKey(string name) => attributes.ContainsKey(name);

    public void Reset()
    {
        foreach (var attribute in Values) attribute.Reset();
    }

    public ObjectAttrContainer Clone()
    {
        var copy = new ObjectAttrContainer();
        foreach (var attribute in Values) copy[attribute.name] = attribute.Clone();
        return copy;
    }

    public override string ToString() => string.Concat(Values.Select(attribute => $"\t{attribute}\n"));
}
