namespace Skarn.Foundation.Tests.Paths;

/// <summary>A floor drawn as text: each dot is a square of 10 x 10 units, the first line lies at z = 0.</summary>
static class Floor
{
    public static NavMeshInfo Draw(params string[] lines)
    {
        var polygons =
            from z in Enumerable.Range(0, lines.Length)
            from x in Enumerable.Range(0, lines[z].Length)
            where lines[z][x] == '.'
            select new[] { At(10 * x, 10 * z), At(10 * x, 10 * z + 10), At(10 * x + 10, 10 * z + 10), At(10 * x + 10, 10 * z) };
        return NavMeshBuilder.Build([.. polygons]);
    }

    public static NavVec3 At(int x, int z) => new((Fix64)x, Fix64.Zero, (Fix64)z);
}
