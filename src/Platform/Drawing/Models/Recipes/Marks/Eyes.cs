using System.Numerics;

namespace Skarn.Platform;

/// <summary>A pair of eyes: dark pupils with a coloured glow below and two lights.</summary>
static class Eyes
{
    static readonly Paint White = Paint.Flat(Color.White);

    public static IEnumerable<Mark> Make(Ball host, Vector3 at, Vector2 size, string look, Paint ink, Paint iris)
    {
        iris = iris with { Glow = 1 };
        foreach (var side in (int[])[1, -1])
        {
            var middle = new Vector3(at.X * side, at.Y, 0);
            Dot Spot(Paint paint, float x, float y, float width, float height, int lift) =>
                new(host, new Vector2(width, height) * size) { Paint = paint, At = middle + new Vector3(x * size.X, y * size.Y, 0), Lift = lift };
            Stroke Line(float width, int lift, params Vector3[] points) =>
                new(host, [.. points.Select(point => point * new Vector3(size, 0))], size.X * width) { Paint = ink, At = middle, Lift = lift };

            if (look == "shut")
            {
                yield return Line(0.26f, 1, new(-1, -0.1f, 0), new(0, 0.45f, 0), new(1, -0.1f, 0));
                continue;
            }
            yield return Spot(White, 0, 0, 1.16f, 1.12f, 1);
            yield return Spot(ink, -0.06f * side, 0.02f, 1, 1, 2);
            yield return Spot(iris, -0.06f * side, -0.34f, 0.72f, 0.52f, 3);
            yield return Spot(White, -0.28f, 0.42f, 0.40f, 0.32f, 4);
            yield return Spot(White, 0.30f, -0.42f, 0.17f, 0.14f, 4);
            if (look == "angry") yield return Line(0.30f, 5, new(-1.1f * side, 0.95f, 0), new(0, 1.2f, 0), new(1.15f * side, 1.65f, 0));
        }
    }
}
