/*
 * Draws the glow of one tag in two passes hung on the camera's events while the component is
 * enabled. DrawSilhouettes collects the visible renderers and paints them into a pooled texture,
 * and DrawOutlines uses that texture to light the surroundings and then returns it. The passes
 * share m_tagRenderers and m_outlineMaterial, so the silhouettes must come first in each frame.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>
/// Gives everything of one tag a soft light at its edges: it is drawn as a silhouette, and round that the picture becomes as
/// light as the silhouette is near. Costs nothing while none of it can be seen.
/// </summary>
public sealed class OutlineRenderer : Component
{
    static readonly ShaderInput Silhouette = new("_SolidSilhouette"), Offsets = new("_offsets");

    static readonly Material colorMaterial = new() { Name = "silhouette", Shader = Shader.ForFigures("silhouette", "void main() { color = vec4(1.0); }") };

    /// <summary>
    /// Samples eight directions, 45 degrees apart, at 45% and 100% of the width, weighted 0.6 and
    /// 0.4, so near / 8 runs from 0 to 1. A value of 0.2 with a step of 0.01 gives (0.2 - 0.01) *
    /// 2.4 = 0.456. The last factor keeps the light off the figure itself.
    /// </summary>
    static readonly Shader outlineShader = Shader.ForFlat("outline", """
        noperspective in vec2 screen;
        uniform sampler2D _SolidSilhouette;
        uniform vec4 _offsets;
        uniform vec4 _OutlineColor;
        uniform vec4 _OutlineStep;

        void main() {
            float near = 0.0;
            for (int i = 0; i < 8; i++) {
                float turn = float(i) * 0.785398;
                vec2 side = vec2(cos(turn), sin(turn)) * _offsets.xy;
                near += 0.6 * texture(_SolidSilhouette, screen + side * 0.45).r + 0.4 * texture(_SolidSilhouette, screen + side).r;
            }
            float light = clamp((near / 8.0 - _OutlineStep.x) * 2.4, 0.0, 1.0) * (1.0 - texture(_SolidSilhouette, screen).r);
            color = vec4(_OutlineColor.rgb, 1.0) * light * _OutlineColor.a;
        }
        """);

    public string outlineTag = "";
    public Color outlineColor = Color.Black;

    /// <summary>Fainter light than this is left out.</summary>
    public float outlineStep = 0.01f;

    /// <summary>World units.</summary>
    public float outlineWidth = 12;

    readonly List<Renderer> m_tagRenderers = [];
    readonly Material m_outlineMaterial = new() { Name = "outline", Shader = outlineShader };
    readonly Func<Vector3, bool> m_isVisible;
    Camera? m_camera;

    /// <summary>
    /// One delegate is kept for the test, so that no new one is made each frame.
    /// </summary>
    public OutlineRenderer() => m_isVisible = InVisibleInCamera;

    protected override void OnCreated()
    {
        m_camera = Get<Camera>();
        if (!OutlineSystem.supports || outlineTag == "" || !m_camera) Destroy();
    }

    protected override void OnEnabled()
    {
        if (!m_camera) return;
        // Colour and step are copied only here, so a later change shows after the next enabling;
        // the width is read each frame.
        m_outlineMaterial.Set("_OutlineColor", outlineColor);
        m_outlineMaterial.Set("_OutlineStep", outlineStep);
        m_camera.FiguresFound += DrawSilhouettes;
        m_camera.FiguresDrawn += DrawOutlines;
    }

    protected override void OnDisabled()
    {
        m_camera?.FiguresFound -= DrawSilhouettes;
        m_camera?.FiguresDrawn -= DrawOutlines;
        m_tagRenderers.Clear();
    }

    /// <summary>
    /// Judges the node's position alone, not the extent of the renderer; Z must not be behind the
    /// camera.
    /// </summary>
    bool InVisibleInCamera(Vector3 position) => m_camera!.WorldToViewport(position) is { X: >= 0 and <= 1, Y: >= 0 and <= 1, Z: >= 0 };

    void DrawSilhouettes(ScenePainter painter)
    {
        // An empty list also tells DrawOutlines that no texture was taken and none is to be
        // returned.
        if (OutlineSystem.GetRenderers(outlineTag, m_tagRenderers, m_isVisible) == 0) return;
        var silhouette = SceneView.Current.Textures.Take(OutlineSystem.TempWidth, OutlineSystem.TempHeight);
        painter.Graphics.Begin(silhouette, Color.Clear, clearDepth: false);
        painter.DrawFigures(m_tagRenderers, colorMaterial, DrawState.None);
        painter.Graphics.End();
        m_outlineMaterial.SetTexture(Silhouette, silhouette);
        // Turns world units into shares of the picture. With a width of 12, HalfHeight 300 and
        // Aspect 2, y is 12 / 600 = 0.02 and x is 0.01, which is equally long on the screen.
        m_outlineMaterial[Offsets] = new Vector4(1 / m_camera!.Aspect, 1, 0, 0) * (outlineWidth / (2 * m_camera.HalfHeight));
    }

    void DrawOutlines(ScenePainter painter)
    {
        if (m_tagRenderers.Count == 0) return;
        painter.CoverAround(m_tagRenderers, m_outlineMaterial, outlineWidth);
        SceneView.Current.Textures.Return(m_outlineMaterial.GetTexture(Silhouette)!);
    }
}
