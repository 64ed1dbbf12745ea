using System.Numerics;

namespace Skarn.Client;

/// <summary>
/// Gives everything of one tag a soft light at its edges: its silhouettes are blurred, and what then reaches beyond them is laid
/// over the camera's picture. Costs nothing while none of it can be seen.
/// </summary>
public sealed class OutlineRenderer : Component
{
    static readonly ShaderInput Solid = new("_SolidSilhouette"), Blurred = new("_BlurSilhouette"), Offsets = new("_offsets");

    static readonly Material colorMaterial = new() { Name = "silhouette", Shader = Shader.ForFigures("silhouette", "void main() { color = vec4(1.0); }") };

    static readonly Shader BlurShader = Shader.ForPictures("blurred silhouette", """
        in vec2 uv;
        uniform sampler2D picture;
        uniform vec4 _offsets;

        void main() {
            color = texture(picture, uv) * 0.23
                + (texture(picture, uv + _offsets.xy * 1.4) + texture(picture, uv - _offsets.xy * 1.4)) * 0.315
                + (texture(picture, uv + _offsets.xy * 3.2) + texture(picture, uv - _offsets.xy * 3.2)) * 0.07;
        }
        """);

    static readonly Shader EdgeShader = Shader.ForPictures("outline", """
        in vec2 uv;
        uniform sampler2D _SolidSilhouette;
        uniform sampler2D _BlurSilhouette;
        uniform vec4 _OutlineColor;
        uniform vec4 _OutlineStep;

        void main() {
            float reach = texture(_BlurSilhouette, uv).r;
            if (reach <= _OutlineStep.x) discard;
            color = vec4(_OutlineColor.rgb, 1.0) * min(1.0, (reach - _OutlineStep.x) * 3.0) * (1.0 - texture(_SolidSilhouette, uv).r) * _OutlineColor.a;
        }
        """);

    public string outlineTag = "";
    public Color outlineColor = Color.Black;

    /// <summary>Fainter light than this is left out.</summary>
    public float outlineStep = 0.01f;

    /// <summary>How wide it is, in pixels of the blurred picture.</summary>
    public float samplerScale = 1;

    readonly List<Renderer> m_tagRenderers = [];
    readonly Material m_blurMaterial = new() { Name = "blurred silhouette", Shader = BlurShader };
    readonly Material m_outlineMaterial = new() { Name = "outline", Shader = EdgeShader };
    readonly Func<Vector3, bool> m_isVisible;
    Camera? m_camera;

    public OutlineRenderer() => m_isVisible = InVisibleInCamera;

    protected override void OnCreated()
    {
        m_camera = Get<Camera>();
        if (!OutlineSystem.supports || outlineTag == "" || !m_camera) Destroy();
    }

    protected override void OnEnabled()
    {
        if (!m_camera) return;
        m_outlineMaterial.Set("_OutlineColor", outlineColor);
        m_outlineMaterial.Set("_OutlineStep", outlineStep);
        m_camera!.FiguresFound += DrawSilhouettes;
        m_camera.FiguresDrawn += DrawOutlines;
    }

    protected override void OnDisabled()
    {
        m_camera?.FiguresFound -= DrawSilhouettes;
        m_camera?.FiguresDrawn -= DrawOutlines;
        m_tagRenderers.Clear();
    }

    bool InVisibleInCamera(Vector3 position) => m_camera!.WorldToViewport(position) is { X: >= 0 and <= 1, Y: >= 0 and <= 1, Z: >= 0 };

    void DrawSilhouettes(ScenePainter painter)
    {
        if (OutlineSystem.GetRenderers(outlineTag, m_tagRenderers, m_isVisible) == 0) return;
        var (textures, width, height) = (SceneView.Current.Textures, OutlineSystem.TempWidth, OutlineSystem.TempHeight);
        Texture solid = textures.Take(width, height), blurred = textures.Take(width, height), half = textures.Take(width, height);
        painter.Graphics.Begin(solid, Color.Clear, clearDepth: false);
        painter.DrawFigures(m_tagRenderers, colorMaterial, DrawState.None);
        painter.Graphics.End();

        m_blurMaterial[Offsets] = new(0, samplerScale / height, 0, 0);
        painter.Copy(solid, half, m_blurMaterial);
        m_blurMaterial[Offsets] = new(samplerScale / width, 0, 0, 0);
        painter.Copy(half, blurred, m_blurMaterial);
        textures.Return(half);
        m_outlineMaterial.SetTexture(Solid, solid);
        m_outlineMaterial.SetTexture(Blurred, blurred);
    }

    void DrawOutlines(ScenePainter painter)
    {
        if (m_tagRenderers.Count == 0) return;
        painter.Cover(m_outlineMaterial);
        SceneView.Current.Textures.Return(m_outlineMaterial.GetTexture(Solid)!);
        SceneView.Current.Textures.Return(m_outlineMaterial.GetTexture(Blurred)!);
    }
}
