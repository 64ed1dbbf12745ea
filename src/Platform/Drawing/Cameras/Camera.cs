using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Platform;

/// <summary>Shows what lies in front of its node (+z), in the window or in a texture.</summary>
public sealed class Camera : Component
{
    /// <summary>Half the visible height; 0 makes the view a perspective one.</summary>
    public float HalfHeight { get; set; } = 900;
    /// <summary>Full vertical angle of a perspective view, in degrees.</summary>
    public float FieldOfView { get; set; } = 40;
    public float Near { get; set; } = 10;
    public float Far { get; set; } = 6000;
    public LayerMask Layers { get; set; } = LayerMask.All;
    /// <summary>Cameras draw in ascending order, each over the former ones.</summary>
    public int Depth { get; set; }
    /// <summary>None keeps what is there and only forgets its depth.</summary>
    public Color? ClearColor { get; set; } = Color.Black;
    /// <summary>None for the window.</summary>
    public Texture? Target { get; set; }

    /// <summary>Once it is known what is seen and before the picture is opened: for draws into other pictures.</summary>
    public event Action<ScenePainter>? FiguresFound;

    /// <summary>Once the figures are drawn and before anything flat covers them: for draws of one's own into the open picture.</summary>
    public event Action<ScenePainter>? FiguresDrawn;

    /// <summary>Each gets the finished picture and draws it, changed, into the next one; none is the window.</summary>
    [JsonIgnore]
    public List<Action<ScenePainter, Texture, Texture?>> ImagePasses { get; } = [];

    internal void ReportFound(ScenePainter painter) => Report(FiguresFound, painter);
    internal void ReportDrawn(ScenePainter painter) => Report(FiguresDrawn, painter);

    static void Report(Action<ScenePainter>? handlers, ScenePainter painter)
    {
        if (handlers is not null) GameLoop.Guard((handlers, painter), static call => call.handlers(call.painter));
    }

    public float Aspect => Target is { } target ? target.Width / (float)target.Height : Screen.Aspect;

    public Matrix4x4 View
    {
        get
        {
            // The node's own scale must not stretch the picture.
            var place = Matrix4x4.CreateFromQuaternion(Node.Rotation) * Matrix4x4.CreateTranslation(Node.Position);
            Matrix4x4.Invert(place, out var view);
            return view;
        }
    }

    /// <summary>x to the right, y up, depth from -1 to 1.</summary>
    public Matrix4x4 Projection => HalfHeight > 0 ? Orthographic() : Perspective();

    public Matrix4x4 ToClip => View * Projection;

    Matrix4x4 Orthographic()
    {
        var depth = 2 / (Far - Near);
        return new(1 / (HalfHeight * Aspect), 0, 0, 0, 0, 1 / HalfHeight, 0, 0, 0, 0, depth, 0, 0, 0, -Near * depth - 1, 1);
    }

    Matrix4x4 Perspective()
    {
        var zoom = 1 / MathF.Tan(FieldOfView * MathF.PI / 360);
        return new(zoom / Aspect, 0, 0, 0, 0, zoom, 0, 0, 0, 0, (Far + Near) / (Far - Near), 1, 0, 0, -2 * Far * Near / (Far - Near), 0);
    }

    /// <summary>x and y from 0 at the lower left to 1 at the upper right; z is the distance in front of the camera.</summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        var seen = Vector3.Transform(point, View);
        var clip = Vector4.Transform(new Vector4(seen, 1), Projection);
        return new(clip.X / clip.W / 2 + 0.5f, clip.Y / clip.W / 2 + 0.5f, seen.Z);
    }

    /// <summary>The inverse of <see cref="WorldToViewport"/>.</summary>
    public Vector3 ViewportToWorld(Vector3 point)
    {
        var half = HalfHeight > 0 ? HalfHeight : point.Z * MathF.Tan(FieldOfView * MathF.PI / 360);
        var seen = new Vector3((point.X * 2 - 1) * half * Aspect, (point.Y * 2 - 1) * half, point.Z);
        return Vector3.Transform(seen, Node.Rotation) + Node.Position;
    }

    /// <summary>In pixels from the lower left corner of the window.</summary>
    public Vector3 WorldToScreen(Vector3 point) => WorldToViewport(point) * new Vector3(Screen.Width, Screen.Height, 1);

    public Vector3 ScreenToWorld(Vector3 point) => ViewportToWorld(point / new Vector3(Screen.Width, Screen.Height, 1));

    protected internal override void OnEnabled() => SceneView.Current.Cameras.Add(this);
    protected internal override void OnDisabled() => SceneView.Current.Cameras.Remove(this);
}
