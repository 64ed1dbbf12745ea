/*
 * Draws textured quads with one vertex program shared by three fragment programs. Plain multiplies
 * texture and tone, while Ground and Cover also darken towards violet where the shadow texture,
 * read by screen position, is set. Cover darkens a second time by the alpha of the ground texture,
 * found from the world position through extent: alpha 1 leaves the colour, 0 gives the full dark
 * tone.
 */
namespace Skarn.Platform;

/// <summary>Textured quads in the world.</summary>
static class FlatShaders
{
    /// <summary>
    /// Each entry of view is one row of the matrix, hence the four dot products. screen is already
    /// divided by w, so it must be interpolated without perspective; its y is flipped, putting 0 at
    /// the top edge.
    /// </summary>
    public const string Vertex = """
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec2 corner;
        layout(location = 2) in vec4 tone;
        uniform vec4 view[4];
        out vec2 uv;
        out vec4 vTone;
        out vec2 spot;
        noperspective out vec2 screen;

        void main() {
            vec4 p = vec4(position, 1.0);
            vec4 clip = vec4(dot(view[0], p), dot(view[1], p), dot(view[2], p), dot(view[3], p));
            uv = corner;
            vTone = tone;
            spot = position.xz;
            screen = vec2(0.5 + 0.5 * clip.x / clip.w, 0.5 - 0.5 * clip.y / clip.w);
            place(clip);
        }
        """;

    /// <summary>Premultiplied: alpha 0 adds light, 1 covers; one draw can hold both.</summary>
    public static readonly Shader Plain = new("flat", Vertex, """
        in vec2 uv;
        in vec4 vTone;
        uniform sampler2D picture;

        void main() { color = texture(picture, uv) * vTone; }
        """);

    /// <summary>
    /// Full shadow mixes in 85 percent of the dark tone, so red falls to 0.15 + 0.85 * 0.60 = 0.66.
    /// The alpha written is 1 whatever the texture holds.
    /// </summary>
    public static readonly Shader Ground = new("ground", Vertex, """
        in vec2 uv;
        noperspective in vec2 screen;
        uniform sampler2D picture;
        uniform sampler2D shadow;

        void main() {
            color = vec4(texture(picture, uv).rgb * mix(vec3(1.0), vec3(0.60, 0.50, 0.74), texture(shadow, screen).r * 0.85), 1.0);
        }
        """);

    /// <summary>What covers parts of the ground, in the same shadows. The alpha of the shaded ground holds those of still things.</summary>
    public static readonly Shader Cover = new("cover", Vertex, """
        in vec2 uv;
        in vec4 vTone;
        in vec2 spot;
        noperspective in vec2 screen;
        uniform sampler2D picture;
        uniform sampler2D shadow;
        uniform sampler2D ground;
        uniform vec4 extent;

        void main() {
            vec3 dark = vec3(0.60, 0.50, 0.74);
            vec4 shown = texture(picture, uv) * vTone;
            vec3 still = mix(dark, vec3(1.0), texture(ground, spot * extent.zw + extent.xy).a);
            color = vec4(shown.rgb * still * mix(vec3(1.0), dark, texture(shadow, screen).r * 0.85), shown.a);
        }
        """);
}
