using System.Numerics;
using SkiaSharp;

namespace Skarn.ContentBuilder;

/// <summary>Paints one model without a graphics device, shaded and outlined as the game shows it.</summary>
sealed class ModelPainter
{
    /// <summary>Points in each direction for one pixel of the result.</summary>
    const int Samples = 3;
    const float Push = 1.2f;

    static readonly Vector3 Forward = Vector3.UnitZ, Sun = Vector3.Normalize(new(-0.45f, 0.80f, -0.50f));
    static readonly Vector3 Ink = new(0.17f, 0.10f, 0.24f);

    readonly record struct Corner(Vector3 Place, Vector3 Normal, Vector3 Color, Vector4 Surface);

    readonly int _side;
    readonly Vector3[] _colors;
    readonly float[] _depths;

    ModelPainter(int side)
    {
        _side = side * Samples;
        _colors = new Vector3[_side * _side];
        _depths = new float[_side * _side];
        Array.Fill(_depths, float.MaxValue);
    }

    public static SKBitmap Paint(ModelAsset model, Recipe.Picture picture, int side)
    {
        var painter = new ModelPainter(side);
        var mesh = new ModelAsset { Scale = model.Scale, Joints = model.Joints, Clips = [], Mesh = model.CloseMesh ?? model.Mesh }.Stiffen(model.Clip(picture.Pose));
        // Seen from above is the same as bowed forward.
        var turn = Angles.ToRotation(new(-picture.Turn.X, 0, 0)) * Angles.ToRotation(new(0, picture.Turn.Y, 0));
        var middle = Vector3.Transform(picture.At, turn);
        var scale = painter._side / (2 * picture.HalfHeight);
        painter.Draw(mesh, turn, middle, scale, 0);
        painter.Draw(mesh, turn, middle, scale, picture.HalfHeight * 0.03f);
        return painter.Shrink(side);
    }

    /// <summary>With a line width: the back faces, grown by it.</summary>
    void Draw(Mesh mesh, Quaternion turn, Vector3 middle, float scale, float line)
    {
        var corners = Array.ConvertAll(mesh.Vertices, vertex =>
        {
            var surface = Unpack(vertex.Surface);
            var grown = line * surface.W;
            var normal = Vector3.Transform(line > 0 ? vertex.SmoothNormal : vertex.Normal, turn);
            var place = Vector3.Transform(vertex.Position, turn) - middle + (normal + Forward * Push) * grown;
            return new Corner(new(_side / 2f + place.X * scale, _side / 2f - place.Y * scale, place.Z), normal, Unpack(vertex.Color).AsVector3(), surface);
        });
        for (var i = 0; i < mesh.Indices.Length; i += 3) Fill(corners[mesh.Indices[i]], corners[mesh.Indices[i + 1]], corners[mesh.Indices[i + 2]], line > 0);
    }

    static Vector4 Unpack(uint color) => new Vector4(color & 0xFF, color >> 8 & 0xFF, color >> 16 & 0xFF, color >> 24) / 255;

    void Fill(in Corner a, in Corner b, in Corner c, bool isLine)
    {
        var area = Cross(a.Place, b.Place, c.Place);
        if (area == 0 || area > 0 != isLine || isLine && a.Surface.W < 0.5f) return;
        int left = Math.Max(0, (int)MathF.Min(a.Place.X, MathF.Min(b.Place.X, c.Place.X))), right = Math.Min(_side - 1, (int)MathF.Max(a.Place.X, MathF.Max(b.Place.X, c.Place.X)));
        int top = Math.Max(0, (int)MathF.Min(a.Place.Y, MathF.Min(b.Place.Y, c.Place.Y))), bottom = Math.Min(_side - 1, (int)MathF.Max(a.Place.Y, MathF.Max(b.Place.Y, c.Place.Y)));
        for (var y = top; y <= bottom; y++)
        {
            for (var x = left; x <= right; x++)
            {
                var point = new Vector3(x + 0.5f, y + 0.5f, 0);
                float wa = Cross(b.Place, c.Place, point) / area, wb = Cross(c.Place, a.Place, point) / area, wc = 1 - wa - wb;
                if (wa < 0 || wb < 0 || wc < 0) continue;
                var depth = a.Place.Z * wa + b.Place.Z * wb + c.Place.Z * wc;
                if (depth >= _depths[y * _side + x]) continue;
                _depths[y * _side + x] = depth;
                _colors[y * _side + x] = isLine ? Ink
                    : Shade(Vector3.Normalize(a.Normal * wa + b.Normal * wb + c.Normal * wc), a.Color * wa + b.Color * wb + c.Color * wc, a.Surface * wa + b.Surface * wb + c.Surface * wc);
            }
        }
    }

    static float Cross(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);

    /// <summary>What the toon shader does.</summary>
    static Vector3 Shade(Vector3 normal, Vector3 albedo, Vector4 surface)
    {
        var (open, gloss, glow) = (surface.X, surface.Y, surface.Z);
        var lit = Step(0.46f, 0.60f, (Vector3.Dot(normal, Sun) * 0.5f + 0.5f) * (0.55f + 0.45f * open));
        var color = Vector3.Lerp(albedo * new Vector3(0.66f, 0.56f, 0.80f) + new Vector3(0.02f, 0, 0.05f), albedo * new Vector3(1.06f, 1.03f, 0.97f), lit);
        color *= Vector3.Lerp(new(0.62f, 0.50f, 0.68f), Vector3.One, Step(0, 0.75f, open));
        float rim = 1 - MathF.Max(0, -Vector3.Dot(normal, Forward)), up = MathF.Max(0, normal.Y);
        color += 0.8f * (0.10f + 0.34f * rim * rim * rim) * up * up * lit * new Vector3(1, 0.95f, 0.85f);
        color = Vector3.Lerp(color, Vector3.One, 0.85f * gloss * Step(0.90f, 0.97f, Vector3.Dot(normal, Vector3.Normalize(Sun - Forward))));
        return Vector3.Lerp(color, albedo, glow);
    }

    static float Step(float low, float high, float value)
    {
        var t = Math.Clamp((value - low) / (high - low), 0, 1);
        return t * t * (3 - 2 * t);
    }

    SKBitmap Shrink(int side)
    {
        var picture = new SKBitmap(new SKImageInfo(side, side, SKColorType.Rgba8888, SKAlphaType.Premul));
        var pixels = picture.GetPixelSpan();
        for (var i = 0; i < side * side; i++)
        {
            var sum = Vector4.Zero;
            for (var sample = 0; sample < Samples * Samples; sample++)
            {
                var at = (i / side * Samples + sample / Samples) * _side + i % side * Samples + sample % Samples;
                if (_depths[at] < float.MaxValue) sum += new Vector4(Vector3.Clamp(_colors[at], Vector3.Zero, Vector3.One), 1);
            }
            sum /= Samples * Samples;
            BitConverter.TryWriteBytes(pixels[(i * 4)..], new Color(sum.X, sum.Y, sum.Z, sum.W).Packed);
        }
        return picture;
    }
}
