using System.Numerics;

namespace Skarn.Platform;

// Left-handed, y up, heading 0 along +z and 90 along +x.
public sealed partial class Node
{
    Vector3 _localPosition;
    Quaternion _localRotation = Quaternion.Identity;
    Vector3 _localScale = Vector3.One;
    Matrix4x4 _matrix;
    bool _moved = true;

    public Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            if (_localPosition == value) return;
            _localPosition = value;
            MarkMoved();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            if (_localRotation == value) return;
            _localRotation = value;
            MarkMoved();
        }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            if (_localScale == value) return;
            _localScale = value;
            MarkMoved();
        }
    }

    public Vector3 Position
    {
        get => Matrix.Translation;
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get => Parent is null ? _localRotation : Parent.Rotation * _localRotation;
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    /// <summary>The product of all scales above; exact while nothing above is turned and unevenly scaled.</summary>
    public Vector3 Scale
    {
        get => Parent is null ? _localScale : Parent.Scale * _localScale;
        set
        {
            var above = Parent?.Scale ?? Vector3.One;
            // Nothing can be seen below a scale of 0: any answer does, but it must stay a number.
            LocalScale = new(Divide(value.X, above.X), Divide(value.Y, above.Y), Divide(value.Z, above.Z));

            static float Divide(float whole, float by) => by == 0 ? whole : whole / by;
        }
    }

    /// <summary>Local turn in degrees about x, y and z; see <see cref="Angles"/>.</summary>
    public Vector3 LocalAngles
    {
        get => Angles.Of(_localRotation);
        set => LocalRotation = Angles.ToRotation(value);
    }

    /// <summary>Heading in degrees.</summary>
    public float Yaw
    {
        get
        {
            var forward = Forward;
            return MathF.Atan2(forward.X, forward.Z) * 180 / MathF.PI;
        }
        set => Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, value * MathF.PI / 180);
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    /// <summary>From local to world, for row vectors.</summary>
    public Matrix4x4 Matrix
    {
        get
        {
            if (!_moved) return _matrix;
            _matrix = Matrix4x4.CreateScale(_localScale) * Matrix4x4.CreateFromQuaternion(_localRotation) * Matrix4x4.CreateTranslation(_localPosition);
            if (Parent is not null) _matrix *= Parent.Matrix;
            _moved = false;
            return _matrix;
        }
    }

    /// <summary>Changes whenever <see cref="Matrix"/> may have changed.</summary>
    public int MoveCount { get; private set; }

    public Vector3 ToWorld(Vector3 point) => Vector3.Transform(point, Matrix);

    public Vector3 ToLocal(Vector3 point) =>
        Matrix4x4.Invert(Matrix, out var inverse) ? Vector3.Transform(point, inverse) : Vector3.Zero;

    void MarkMoved()
    {
        MoveCount++;
        // A moved node's children are marked already: nobody has asked for their place since.
        if (_moved) return;
        _moved = true;
        foreach (var child in _children) child.MarkMoved();
    }
}
