using System.Numerics;

namespace Skarn.Platform;

/// <summary>The passes over meshes. All work in sRGB without tone mapping.</summary>
static class MeshShaders
{
    /// <summary>Matrices that one draw can use; each is three rows.</summary>
    public const int MostJoints = 72;

    // Joints are three rows each. A copy of the mesh has its own set of them.
    static readonly string Head = $$"""
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec3 normal;
        layout(location = 2) in vec3 smoothNormal;
        layout(location = 3) in vec4 albedo;
        layout(location = 4) in vec4 surface;
        layout(location = 5) in float joint;
        uniform vec4 joints[{{MostJoints * 3}}];
        uniform vec4 jointCount;
        uniform vec4 view[4];
        out vec3 vNormal;
        out vec4 vAlbedo;
        out vec4 vSurface;

        vec3 turn(int row, vec3 side) {
            return normalize(vec3(dot(joints[row].xyz, side), dot(joints[row + 1].xyz, side), dot(joints[row + 2].xyz, side)));
        }

        """;

    const string Bend = """
        uniform vec4 sway;
        uniform vec4 time;

        vec3 bend(vec3 world) {
            float reach = sway.x * world.y * world.y;
            return world + reach * vec3(sin(time.x * 2.1 + world.x * 0.012 + world.z * 0.017), 0.0, 0.5 * cos(time.x * 1.7 + world.x * 0.015));
        }

        """;

    /// <summary>Every pass has a vertex program of its own, as small as can be: software renderers pay for each line of it.</summary>
    public static string Vertex(string inputs = "", string move = "vNormal = turn(row, normal);", bool sways = false) => Head + (sways ? Bend : "") + inputs + $$"""

        void main() {
            int row = (int(joint) + gl_InstanceID * int(jointCount.x)) * 3;
            vec4 p = vec4(position, 1.0);
            vec4 world = vec4(dot(joints[row], p), dot(joints[row + 1], p), dot(joints[row + 2], p), 1.0);
            {{(sways ? "world.xyz = bend(world.xyz);" : "")}}
            {{move}}
            vAlbedo = albedo;
            vSurface = surface;
            place(vec4(dot(view[0], world), dot(view[1], world), dot(view[2], world), dot(view[3], world)));
        }
        """;

    const string OneLight = "uniform vec4 ambient;\nvec3 daylight(float up) { return ambient.rgb; }";
    const string Layers = """
        uniform vec4 ambient;
        uniform vec4 ambientSky;
        uniform vec4 ambientGround;
        vec3 daylight(float up) { return mix(ambient.rgb, up > 0.0 ? ambientSky.rgb : ambientGround.rgb, abs(up)); }
        """;

    /// <summary>Two tones with violet shadows, a light rim from above, highlights on what is glossy.</summary>
    public static readonly Shader Toon = MakeToon(sways: false), SwayingToon = MakeToon(sways: true);

    /// <summary>The same under daylight that has other colours from above and below.</summary>
    public static readonly Shader LayeredToon = MakeToon(sways: false, Layers), LayeredSwayingToon = MakeToon(sways: true, Layers);

    /// <summary>The dark line round a figure: its back faces, grown a little.</summary>
    public static readonly Shader Line = MakeLine(sways: false), SwayingLine = MakeLine(sways: true);

    /// <summary>One colour for everything: shadows, silhouettes. Every point slides along the light until it lies on the ground.</summary>
    public static readonly Shader Shadow = new("shadow", Vertex("uniform vec4 fall;", "world.xyz -= fall.xyz * (world.y / fall.y);"), "void main() { color = vec4(1.0); }");

    static Shader MakeToon(bool sways, string daylight = OneLight) => new("toon", Vertex(sways: sways), daylight + """

        in vec3 vNormal;
        in vec4 vAlbedo;
        in vec4 vSurface;
        uniform vec4 forward;
        uniform vec4 sun;
        uniform vec4 tint;
        uniform vec4 alpha;
        uniform vec4 flash;
        uniform vec4 flashColor;

        void main() {
            vec3 n = normalize(vNormal), a = vAlbedo.rgb * tint.rgb;
            float open = vSurface.x;
            float lit = smoothstep(0.46, 0.60, (dot(n, sun.xyz) * 0.5 + 0.5) * (0.55 + 0.45 * open));
            vec3 c = mix(a * vec3(0.66, 0.56, 0.80) + vec3(0.02, 0.0, 0.05), a * vec3(1.06, 1.03, 0.97), lit);
            c *= mix(vec3(0.62, 0.50, 0.68), vec3(1.0), smoothstep(0.0, 0.75, open));
            float rim = 1.0 - max(0.0, dot(n, -forward.xyz)), up = max(0.0, n.y);
            c += 0.8 * (0.10 + 0.34 * rim * rim * rim) * up * up * lit * vec3(1.0, 0.95, 0.85);
            c = mix(c, vec3(1.0), 0.85 * vSurface.y * smoothstep(0.90, 0.97, dot(n, normalize(sun.xyz - forward.xyz))));
            c = mix(c * daylight(n.y), a, vSurface.z);
            c = mix(c, flashColor.rgb, flash.x);
            float cover = vAlbedo.a * tint.a * alpha.x;
            color = vec4(c * cover, cover);
        }
        """,
        ("tint", Vector4.One), ("alpha", Vector4.One), ("flash", Vector4.Zero), ("flashColor", Vector4.One), ("sway", Vector4.Zero));

    static Shader MakeLine(bool sways) => new("line", Vertex("""
        uniform vec4 forward;
        uniform vec4 outline;
        uniform vec4 lineWidth;
        """, """
            vec3 side = turn(row, smoothNormal);
            float unit = outline.x * lineWidth.x * surface.w * (outline.y > 0.0 ? dot(view[3], world) : 1.0);
            // Away from the camera as well, so that small seams stay clean.
            world.xyz += (side + forward.xyz * 1.2) * unit;
        """, sways), """
        in vec4 vAlbedo;
        in vec4 vSurface;
        uniform vec4 ink;
        uniform vec4 alpha;

        void main() {
            if (vSurface.w < 0.5) discard;
            color = vec4(mix(vAlbedo.rgb * vec3(0.36, 0.24, 0.36), ink.rgb, ink.a) * alpha.x, alpha.x);
        }
        """,
        ("ink", new(0.20f, 0.10f, 0.24f, 0.55f)), ("lineWidth", new(1.5f)), ("alpha", Vector4.One), ("sway", Vector4.Zero));
}
