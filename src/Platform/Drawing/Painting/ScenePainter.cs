using System.Numerics;

namespace Skarn.Platform;

/// <summary>
/// Draws what the scene shows, camera by camera. For each: shadows, ground, what lies on it, figures with their outlines,
/// figures that hide, everything flat above them, then the canvases that cover its picture.
/// </summary>
public sealed partial class ScenePainter(IGraphics graphics)
{
    readonly List<Camera> _cameras = [];
    readonly List<ICanvas> _canvases = [];
    readonly Vector4[] _rows = new Vector4[4];
    SceneView _view = null!;
    Camera _camera = null!;
    Vector3 _right, _up, _forward;

    public void Draw(SceneView view)
    {
        _view = view;
        _cameras.Clear();
        _cameras.AddRange(view.Cameras);
        // Stable for cameras of equal depth: there are only a few.
        for (var i = 1; i < _cameras.Count; i++)
            for (var j = i; j > 0 && _cameras[j - 1].Depth > _cameras[j].Depth; j--) (_cameras[j - 1], _cameras[j]) = (_cameras[j], _cameras[j - 1]);

        var first = _cameras.FindLastIndex(static camera => camera is { Target: null, ClearColor: not null });
        if (first < 0)
        {
            // What the window showed before must not shine through.
            graphics.Begin(null, Color.Black, clearDepth: true);
            graphics.End();
        }
        for (var i = 0; i < _cameras.Count; i++)
            // Nobody would see what is painted over at once.
            if (i >= first || _cameras[i].Target is not null) DrawCamera(_cameras[i]);
        DrawCanvases(null);
    }

    void DrawCamera(Camera camera)
    {
        _camera = camera;
        var rotation = camera.Node.Rotation;
        _right = Vector3.Transform(Vector3.UnitX, rotation);
        _up = Vector3.Transform(Vector3.UnitY, rotation);
        _forward = Vector3.Transform(Vector3.UnitZ, rotation);
        WriteColumns(camera.ToClip, _rows);

        var ground = Collect();
        if (ground is not null) PrepareShadows(ground);
        camera.ReportFound(this);

        // With a software renderer this doubles the time of the lobby's pictures, so Normal does without.
        var sky = ground is null && camera is { ClearColor: not null, Target: null } ? _view.Skybox : null;
        var smooth = camera.Target is null && Screen.Quality == DrawQuality.Good ? FindSmooth(ground is not null || sky is not null) : null;
        var picture = camera.ImagePasses.Count > 0 ? TakeLike(camera.Target) : camera.Target;
        graphics.Begin(picture, camera.ClearColor, clearDepth: true, smooth);
        if (sky is not null) DrawSky(sky);
        if (ground is not null)
        {
            DrawGround(ground);
            DrawCovers(ground);
            DrawSpots(ground);
            ReturnShadows();
        }
        else
        {
            DrawFlat(_covers, DrawState.Blend);
        }
        DrawFlat(_below, DrawState.Blend);
        DrawFigures();
        camera.ReportDrawn(this);
        DrawFlat(_above, DrawState.Blend | DrawState.DepthTest);
        graphics.End();
        RunImagePasses(picture);
        DrawCanvases(camera);
    }

    void DrawSky(Material sky)
    {
        var shader = sky.Shader ?? PictureShaders.Sky;
        graphics.Use(shader, DrawState.None);
        graphics.Set(Inputs.Picture, Texture.White);
        sky.Apply(graphics, shader);
        graphics.DrawPicture();
    }

    Texture TakeLike(Texture? target) => _view.Textures.Take(target?.Width ?? Screen.Width, target?.Height ?? Screen.Height);

    /// <summary>Each makes a new picture from the former one; the last draws where the camera draws.</summary>
    void RunImagePasses(Texture? picture)
    {
        for (var i = 0; i < _camera.ImagePasses.Count; i++)
        {
            var result = i == _camera.ImagePasses.Count - 1 ? _camera.Target : TakeLike(_camera.Target);
            GameLoop.Guard((pass: _camera.ImagePasses[i], painter: this, picture, result), static call => call.pass(call.painter, call.picture!, call.result));
            _view.Textures.Return(picture!);
            picture = result;
        }
    }

    void DrawCanvases(Camera? camera)
    {
        _canvases.Clear();
        foreach (var canvas in _view.Canvases)
            if (canvas.World is null && canvas.Camera == camera) _canvases.Add(canvas);
        if (_canvases.Count == 0) return;
        for (var i = 1; i < _canvases.Count; i++)
            for (var j = i; j > 0 && Compare(_canvases[j - 1], _canvases[j]) > 0; j--) (_canvases[j - 1], _canvases[j]) = (_canvases[j], _canvases[j - 1]);

        graphics.Begin(camera?.Target, null, clearDepth: false);
        var size = Screen.CanvasSize;
        var toClip = new Matrix4x4(2 / size.X, 0, 0, 0, 0, 2 / size.Y, 0, 0, 0, 0, 1, 0, -1, -1, 0, 1);
        foreach (var canvas in _canvases) graphics.Draw(canvas.List, toClip);
        graphics.End();
    }

    static int Compare(ICanvas a, ICanvas b) =>
        a.SortingLayer != b.SortingLayer ? a.SortingLayer.CompareTo(b.SortingLayer) : a.SortingOrder.CompareTo(b.SortingOrder);

    /// <summary>A row vector times the matrix is what shaders get by multiplying with each of these.</summary>
    static void WriteColumns(in Matrix4x4 matrix, Span<Vector4> columns)
    {
        columns[0] = new(matrix.M11, matrix.M21, matrix.M31, matrix.M41);
        columns[1] = new(matrix.M12, matrix.M22, matrix.M32, matrix.M42);
        columns[2] = new(matrix.M13, matrix.M23, matrix.M33, matrix.M43);
        columns[3] = new(matrix.M14, matrix.M24, matrix.M34, matrix.M44);
    }
}
