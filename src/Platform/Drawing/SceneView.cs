using System.Numerics;

namespace Skarn.Platform;

/// <summary>What the scene has to show. Components enter and leave these lists themselves while they run.</summary>
public sealed class SceneView
{
    readonly Dictionary<ShaderInput, Vector4> _values = [];

    public static SceneView Current => GameLoop.Current.View;

    public List<Camera> Cameras { get; } = [];
    public List<ICanvas> Canvases { get; } = [];
    public List<Renderer> Renderers { get; } = [];
    /// <summary>The one switched on last is in charge.</summary>
    internal List<VirtualCamera> VirtualCameras { get; } = [];
    internal List<(ImpulseSource Source, double Start)> Impulses { get; } = [];
    /// <summary>What is shown in this frame only.</summary>
    internal List<(Mesh Mesh, Material Material, IReadOnlyList<Matrix4x4> Places, Layer Layer)> Placed { get; } = [];
    /// <summary>Changes with every thing that never moves, as it comes or goes.</summary>
    internal int StillCount { get; set; }

    /// <summary>Towards the light that shades figures.</summary>
    public Vector3 Sun { get; set; } = Vector3.Normalize(new(-0.45f, 0.80f, -0.50f));
    /// <summary>Towards the light that throws shadows: lower, so that they show beside the figures.</summary>
    public Vector3 ShadowSun { get; set; } = Vector3.Normalize(new(-0.55f, 0.80f, -0.10f));
    public ShadowLook Shadows { get; set; } = new();
    /// <summary>Multiplies the colours of all figures.</summary>
    public Color Ambient { get; set; } = Color.White;
    /// <summary>Where the light from above and from below has other colours than that from the side.</summary>
    public (Color Sky, Color Ground)? AmbientLayers { get; set; }
    /// <summary>Behind all figures in the window, where a scene has no ground: the material's texture and tint.</summary>
    public Material? Skybox { get; set; }

    public TextureLender Textures { get; } = new();

    /// <summary>Shows a mesh at many places in this frame only, without nodes. The list is read when the frame is drawn.</summary>
    public void Draw(Mesh mesh, Material material, IReadOnlyList<Matrix4x4> places, Layer layer = Layer.Default) =>
        Placed.Add((mesh, material, places, layer));

    /// <summary>A value that the shaders of all figures can read.</summary>
    public void Set(string name, Vector4 value) => _values[new(name)] = value;

    /// <summary>Each scene begins in plain daylight.</summary>
    internal void ForgetLight() => (Ambient, AmbientLayers, Skybox) = (Color.White, null, null);

    internal void Apply(IGraphics graphics)
    {
        foreach (var (input, value) in _values) graphics.Set(input, value);
    }

    internal void EndFrame()
    {
        Placed.Clear();
        Textures.EndFrame();
    }
}
