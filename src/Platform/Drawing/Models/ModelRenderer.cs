using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Platform;

/// <summary>
/// Shows a model. Its joints become nodes below this one as soon as somebody asks for them: an animator turns them, and
/// what is put below a joint moves with it. A model whose joints nobody needs is drawn as one stiff piece.
/// </summary>
public sealed class ModelRenderer : Renderer
{
    ModelAsset? _model;
    Node[]? _joints;
    Vector4[] _rows = [];
    int _moveCount = -1;

    public ModelAsset? Model
    {
        get => _model;
        set
        {
            if (_model == value) return;
            _model = value;
            // Joints of the same name stay where they are, with all that hangs on them.
            if (_joints is not null) _joints = MakeJoints();
            _moveCount = -1;
            if (Still && Running) SceneView.Current.StillCount++;
        }
    }

    /// <summary>Never moves: its shadow is painted onto the ground once.</summary>
    public bool Still { get; set; }
    public bool CastsShadow { get; set; } = true;
    /// <summary>Of the soft spot below it, where there are no real shadows.</summary>
    public float SpotScale { get; set; } = 1;

    private protected override Material UsualMaterial => Still ? Material.Prop : Material.Figure;

    /// <summary>One for each joint of the model, in its order.</summary>
    [JsonIgnore]
    public IReadOnlyList<Node> Joints => _joints ??= MakeJoints();

    /// <summary>None when the model has no joint of that name.</summary>
    public Node? Joint(string name) => _model?.JointIndex(name) is >= 0 and var index ? Joints[index] : null;

    Node[] MakeJoints()
    {
        if (_model is null) return [];
        // Whoever moves the joints need not know how large the model is.
        var root = Child(Node, "joints");
        root.LocalScale = new(_model.Scale);
        var nodes = new Node[_model.Joints.Length];
        for (var i = 0; i < nodes.Length; i++)
        {
            var joint = _model.Joints[i];
            nodes[i] = Child(joint.Parent < 0 ? root : nodes[joint.Parent], joint.Name);
            nodes[i].LocalPosition = joint.Position;
            nodes[i].LocalRotation = Angles.ToRotation(joint.Turn);
        }
        return nodes;
    }

    /// <summary>Clones of a model in use have it already.</summary>
    static Node Child(Node parent, string name) => parent.Children.FirstOrDefault(child => child.Name == name) ?? new Node(name, parent);

    /// <summary>As fine as it can be seen: the size is what one unit of the model measures in pixels.</summary>
    internal Mesh? MeshFor(float unitSize)
    {
        if (_model is null) return null;
        if (_joints is null) return _model.StillMesh;
        return (unitSize < 0.4f ? _model.FarMesh : unitSize < 1.1f ? null : _model.CloseMesh) ?? _model.Mesh;
    }

    /// <summary>Three rows for each matrix that the mesh uses.</summary>
    internal ReadOnlySpan<Vector4> Rows
    {
        get
        {
            if (_joints is null)
            {
                if (_moveCount == Node.MoveCount && _rows.Length == 3) return _rows;
                if (_rows.Length != 3) _rows = new Vector4[3];
                Write(Node.Matrix, _rows);
                _moveCount = Node.MoveCount;
                return _rows;
            }
            if (_rows.Length != _joints.Length * 3) _rows = new Vector4[_joints.Length * 3];
            for (var i = 0; i < _joints.Length; i++) Write(_joints[i].Matrix, _rows.AsSpan(i * 3, 3));
            return _rows;
        }
    }

    /// <summary>By how much it makes things larger at most.</summary>
    internal static float ScaleOf(in Matrix4x4 matrix) =>
        MathF.Sqrt(MathF.Max(matrix.GetRow(0).LengthSquared(), MathF.Max(matrix.GetRow(1).LengthSquared(), matrix.GetRow(2).LengthSquared())));

    internal static void Write(in Matrix4x4 matrix, Span<Vector4> rows)
    {
        rows[0] = new(matrix.M11, matrix.M21, matrix.M31, matrix.M41);
        rows[1] = new(matrix.M12, matrix.M22, matrix.M32, matrix.M42);
        rows[2] = new(matrix.M13, matrix.M23, matrix.M33, matrix.M43);
    }

    public override (Vector3 Center, float Radius) Bounds
    {
        get
        {
            if (_model is null) return default;
            var (center, radius) = _model.StillMesh.Bounds;
            var matrix = Node.Matrix;
            // Limbs reach further than at rest.
            return (Vector3.Transform(center, matrix), radius * ScaleOf(matrix) * (_joints is null ? 1 : 1.4f));
        }
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        if (Still) SceneView.Current.StillCount++;
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        if (Still) SceneView.Current.StillCount++;
    }
}
