using BenchmarkDotNet.Attributes;
using Skarn.Foundation;

namespace Skarn.Bench;

/// <summary>A long path with many turns through 2,000 polygons: below 200 µs, and nothing allocated.</summary>
[MemoryDiagnoser]
public class PathBenchmarks
{
    const int Width = 50, Height = 44, Cell = 100;

    readonly PathFinding _finder = new();
    readonly NavVec3 _start = Center(0, 0), _end = Center(Width - 1, Height - 1), _near = Center(4, 4);

    [GlobalSetup]
    public void BuildMesh()
    {
        // Five walls, open at alternating ends.
        var polygons = new List<NavVec3[]>();
        for (var x = 0; x < Width; x++)
        {
            for (var z = 0; z < Height; z++)
            {
                var gap = x / 10 % 2 == 0 ? z < 4 : z >= Height - 4;
                if (x % 10 != 5 || gap) polygons.Add([Corner(x, z), Corner(x, z + 1), Corner(x + 1, z + 1), Corner(x + 1, z)]);
            }
        }
        _finder.SetMeshInfo(NavMeshBuilder.Build(polygons));
    }

    // There and back: the finder remembers its last answer.
    [Benchmark(OperationsPerInvoke = 2)]
    public int LongPath() => _finder.FindPath(_start, _end, out _) + _finder.FindPath(_end, _start, out _);

    [Benchmark(OperationsPerInvoke = 2)]
    public int ShortPath() => _finder.FindPath(_start, _near, out _) + _finder.FindPath(_near, _start, out _);

    static NavVec3 Corner(int x, int z) => new((Fix64)(x * Cell), Fix64.Zero, (Fix64)(z * Cell));

    static NavVec3 Center(int x, int z) => new((Fix64)(x * Cell + Cell / 2), Fix64.Zero, (Fix64)(z * Cell + Cell / 2));
}
