using BenchmarkDotNet.Attributes;
using Skarn.Foundation;

namespace Skarn.Bench;

/// <summary>The two operations that every moving object calls in every frame.</summary>
public class GeometryBenchmarks
{
    readonly Fix64 _value = new(123_456_789_012_345);

    [Benchmark]
    public Fix64 SquareRoot() => Fix64.Sqrt(_value);

    [Benchmark]
    public Fix64 Sine() => Fix64.Sin(_value);

    [Benchmark]
    public Fix64 Quotient() => _value / Fix64.Pi;
}
