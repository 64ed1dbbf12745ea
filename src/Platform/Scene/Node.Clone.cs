using System.Numerics;

namespace Skarn.Platform;

public sealed partial class Node
{
    /// <summary>A copy of this tree with inner references of its own, at the same local place below the parent or at the top.</summary>
    public Node Clone(Node? parent = null)
    {
        var copy = new Cloner().Copy(this, parent);
        copy.UpdateActive();
        return copy;
    }

    /// <summary>A copy at a place in the world.</summary>
    public Node Clone(Vector3 position, Quaternion rotation, Node? parent = null)
    {
        var copy = new Cloner().Copy(this, parent);
        (copy.Position, copy.Rotation) = (position, rotation);
        copy.UpdateActive();
        return copy;
    }

    /// <summary>Lets copies of all children enter the scene together: each finds the others when it wakes.</summary>
    internal void EnterAsScene()
    {
        var cloner = new Cloner();
        var nodes = cloner.CopyAll(_children);
        foreach (var node in nodes) node.UpdateActive();
    }

    /// <summary>A node that sleeps until <see cref="UpdateActive"/>, so that its tree can be finished first.</summary>
    internal static Node NewSleeping(string name, Node? parent, bool active) => new(name, parent, active, sleeping: true);

    /// <summary>Adds a component whose hooks wait until the node wakes.</summary>
    internal void Attach(Component component)
    {
        component.Node = this;
        _components.Add(component);
    }
}
