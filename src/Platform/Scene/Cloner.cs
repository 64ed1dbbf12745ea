using System.Collections;

namespace Skarn.Platform;

/// <summary>
/// Copies trees of nodes: first all nodes and components, then their members, so that a reference to anything inside
/// finds its copy. Members are those that a template can write; what a component works out for itself is not copied.
/// </summary>
sealed class Cloner
{
    readonly Dictionary<object, object> _copies = new(ReferenceEqualityComparer.Instance);

    /// <summary>The copy sleeps until its node is told to update.</summary>
    public Node Copy(Node source, Node? parent)
    {
        var copy = CopyTree(source, parent);
        FillMembers();
        return copy;
    }

    public List<Node> CopyAll(IEnumerable<Node> sources)
    {
        var copies = sources.Select(source => CopyTree(source, null)).ToList();
        FillMembers();
        return copies;
    }

    Node CopyTree(Node source, Node? parent)
    {
        var copy = Node.NewSleeping(source.Name, parent, source.Active);
        _copies.Add(source, copy);
        copy.Tag = source.Tag;
        // Without one of its own it has its parent's, like every new node.
        if (source.Layer != Layer.Default) copy.Layer = source.Layer;
        copy.LocalPosition = source.LocalPosition;
        copy.LocalRotation = source.LocalRotation;
        copy.LocalScale = source.LocalScale;
        foreach (var component in source.Components)
        {
            if (component.Destroyed) continue;
            var copied = (Component)Activator.CreateInstance(component.GetType())!;
            _copies.Add(component, copied);
            copy.Attach(copied);
        }
        foreach (var child in source.Children)
            if (child) CopyTree(child, copy);
        return copy;
    }

    void FillMembers()
    {
        foreach (var (source, copy) in _copies)
            if (source is Component) FillMembers(source, copy);
    }

    void FillMembers(object source, object copy) => MemberCopier.Of(source.GetType()).Copy(source, copy, CopyOf);

    object? CopyOf(object? value)
    {
        switch (value)
        {
            case null or string or Asset:
                return value;
            case Node or Component:
                return _copies.GetValueOrDefault(value, value);
            case EventList events:
                var copiedEvents = (EventList)Activator.CreateInstance(events.GetType())!;
                events.CopyTo(copiedEvents, CopyOf);
                return copiedEvents;
            case Array array:
                var copiedArray = (Array)array.Clone();
                if (!array.GetType().GetElementType()!.IsPrimitive)
                    for (var i = 0; i < array.Length; i++) copiedArray.SetValue(CopyOf(array.GetValue(i)), i);
                return copiedArray;
            case IList list when list.GetType().IsGenericType && list.GetType().GetGenericTypeDefinition() == typeof(List<>):
                var copiedList = (IList)Activator.CreateInstance(list.GetType())!;
                foreach (var item in list) copiedList.Add(CopyOf(item));
                return copiedList;
            case var plain when AuthoredMembers.Of(plain.GetType()).IsAuthored:
                var copy = Activator.CreateInstance(plain.GetType())!;
                FillMembers(plain, copy);
                return copy;
            default:
                return value;
        }
    }
}
