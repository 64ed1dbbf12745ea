using System.Numerics;

namespace Skarn.Platform;

partial class ScenePainter
{
    readonly Vector4[] _joints = new Vector4[MeshShaders.MostJoints * 3];
    Shader _passShader = MeshShaders.Toon;
    DrawState _passState;
    Shader? _shader;
    Material? _material;
    Mesh? _mesh;
    int _jointRows, _usedRows, _copies;

    /// <summary>Opens a pass over meshes; equal neighbours become copies of one draw.</summary>
    void BeginMeshes(Shader shader, DrawState state)
    {
        _passShader = shader;
        _passState = state;
        _shader = null;
        _material = null;
        _mesh = null;
    }

    void AddMesh(Mesh mesh, Material material, ReadOnlySpan<Vector4> rows)
    {
        if (mesh != _mesh || material != _material || rows.Length != _jointRows || _usedRows + rows.Length > _joints.Length)
        {
            EndMeshes();
            if (rows.Length > _joints.Length) return;
            (_mesh, _jointRows) = (mesh, rows.Length);
            Use(material);
        }
        rows.CopyTo(_joints.AsSpan(_usedRows));
        _usedRows += rows.Length;
        _copies++;
    }

    void EndMeshes()
    {
        if (_copies > 0)
        {
            graphics.Set(Inputs.JointCount, _jointRows / 3f);
            graphics.Set(Inputs.Joints, _joints.AsSpan(0, _usedRows));
            graphics.Draw(_mesh!, _copies);
        }
        _usedRows = _copies = 0;
    }

    void Use(Material material)
    {
        var shader = ShaderFor(material);
        if (shader != _shader)
        {
            _shader = shader;
            _material = null;
            graphics.Use(shader, _passState);
            graphics.Set(Inputs.View, _rows);
            graphics.Set(Inputs.Forward, _forward);
            graphics.Set(Inputs.Sun, _view.Sun);
            graphics.Set(Inputs.Ambient, _view.Ambient);
            if (_view.AmbientLayers is var (sky, ground))
            {
                graphics.Set(Inputs.AmbientSky, sky);
                graphics.Set(Inputs.AmbientGround, ground);
            }
            graphics.Set(Inputs.Time, (float)(Time.Now % 1000));
            graphics.Set(Inputs.Fall, _view.ShadowSun);
            graphics.Set(Inputs.Outline, OutlineWidth());
            _view.Apply(graphics);
        }
        if (material == _material) return;
        _material = material;
        material.Apply(graphics, shader);
    }

    /// <summary>Only the coloured pass can look different from figure to figure, but all must sway alike.</summary>
    Shader ShaderFor(Material material)
    {
        if (_passShader == MeshShaders.Toon && material.Shader is { } own) return own;
        var sways = material[Inputs.Sway] is not null;
        if (_passShader == MeshShaders.Toon && _view.AmbientLayers is not null) return sways ? MeshShaders.LayeredSwayingToon : MeshShaders.LayeredToon;
        if (!sways) return _passShader;
        return _passShader == MeshShaders.Toon ? MeshShaders.SwayingToon : _passShader == MeshShaders.Line ? MeshShaders.SwayingLine : _passShader;
    }

    /// <summary>
    /// World units for a line one pixel wide in a window 720 high: lines grow with the window. y says that they shrink with
    /// the distance.
    /// </summary>
    Vector4 OutlineWidth() => _camera.HalfHeight > 0
        ? new(2 * _camera.HalfHeight / Screen.CanvasHeight, 0, 0, 0)
        : new(2 * MathF.Tan(_camera.FieldOfView * MathF.PI / 360) / Screen.CanvasHeight, 1, 0, 0);
}
