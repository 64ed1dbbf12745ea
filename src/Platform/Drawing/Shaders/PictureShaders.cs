namespace Skarn.Platform;

/// <summary>Passes over whole pictures.</summary>
static class PictureShaders
{
    public const string Vertex = """
        out vec2 uv;

        void main() {
            vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
            uv = vec2(corner.x, 1.0 - corner.y);
            place(vec4(corner * 2.0 - 1.0, 0.0, 1.0));
        }
        """;

    public static readonly Shader Copy = new("copy", Vertex, """
        in vec2 uv;
        uniform sampler2D picture;

        void main() { color = texture(picture, uv); }
        """);

    public static readonly Shader Sky = new("sky", Vertex, """
        in vec2 uv;
        uniform sampler2D picture;
        uniform vec4 tint;

        void main() { color = vec4(texture(picture, uv).rgb * tint.rgb, 1.0); }
        """, ("tint", System.Numerics.Vector4.One));

    /// <summary>Nine samples of a bell curve, taken as five, along one direction. Quads say in which parts of the picture.</summary>
    public static readonly Shader Blur = new("blur", """
        layout(location = 0) in vec3 position;
        out vec2 uv;

        void main() {
            uv = position.xy;
            place(vec4(uv.x * 2.0 - 1.0, 1.0 - uv.y * 2.0, 0.0, 1.0));
        }
        """, """
        in vec2 uv;
        uniform sampler2D picture;
        uniform vec4 step;

        void main() {
            color = texture(picture, uv) * 0.2270270270
                + (texture(picture, uv + step.xy * 1.3846153846) + texture(picture, uv - step.xy * 1.3846153846)) * 0.3162162162
                + (texture(picture, uv + step.xy * 3.2307692308) + texture(picture, uv - step.xy * 3.2307692308)) * 0.0702702703;
        }
        """);

    /// <summary>The painted ground with the shadows of all that never moves. Its alpha says how much light is left.</summary>
    public static readonly Shader Shade = new("shade", Vertex, """
        in vec2 uv;
        uniform sampler2D picture;
        uniform sampler2D shadow;

        void main() {
            float dark = texture(shadow, uv).r * 0.85;
            color = vec4(texture(picture, uv).rgb * mix(vec3(1.0), vec3(0.60, 0.50, 0.74), dark), 1.0 - dark);
        }
        """);
}
