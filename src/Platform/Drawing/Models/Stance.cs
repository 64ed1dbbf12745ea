using System.Numerics;

namespace Skarn.Platform;

/// <summary>
/// Makes a figure readable from a steep camera: its node, below the one that turns, leans back about the world's x axis, and
/// its head turns towards the viewer. Otherwise only skulls would show.
/// </summary>
public sealed class Stance : Component
{
    Node? _head;
    Quaternion _turned, _unturned;

    /// <summary>Degrees.</summary>
    public float Lean { get; set; } = 27;
    /// <summary>The most that the head turns, in degrees.</summary>
    public float HeadTurn { get; set; } = 42;

    protected internal override void OnAfterFrame()
    {
        if (Node.Parent is not { } figure) return;
        Node.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, Lean * MathF.PI / 180) * figure.Rotation;

        if (!_head) _head = Node.GetBelow<ModelRenderer>()?.Joint("head");
        if (_head is null) return;
        // Where no animation has set the head since the last frame, it must not turn further and further.
        if (_head.LocalRotation != _turned) _unturned = _head.LocalRotation;
        var away = (180 - figure.Yaw + 540) % 360 - 180;
        _turned = Quaternion.CreateFromAxisAngle(Vector3.UnitY, Math.Clamp(away * 0.6f, -HeadTurn, HeadTurn) * MathF.PI / 180) * _unturned;
        _head.LocalRotation = _turned;
    }
}
