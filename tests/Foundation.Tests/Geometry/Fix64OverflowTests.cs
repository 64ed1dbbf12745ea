/*
 * Checks that Fix64 arithmetic stops at its largest or smallest value, and which overflows it
 * reports. The test class is itself the logger: its constructor registers it, Dispose takes it
 * out, and Error collects the messages. Because that logger is shared by the whole process, the
 * collection keeps other tests from running beside it and adding messages of their own.
 */
namespace Skarn.Foundation.Tests.Geometry;

/// <summary>Tests that listen to the one logger of the process run alone.</summary>
[CollectionDefinition("Logger", DisableParallelization = true)]
public sealed class LoggerCollection;

[Collection("Logger")]
public sealed class Fix64OverflowTests : ILogger, IDisposable
{
    readonly List<string?> _errors = [];

    public Fix64OverflowTests() => Logger.SetLogger(this);

    public void Dispose() => Logger.SetLogger(null);

    [Fact]
    public void Results_out_of_range_saturate_and_are_reported_once()
    {
        var large = (Fix64)(1 << 30);
        Fix64 max = Fix64.MaxValue, min = Fix64.MinValue, half = Fix64.One / (Fix64)2;

        Expect(max, max + Fix64.One, "加法溢出了！！！！！");
        Expect(min, min - Fix64.One, "减法溢出了！！！！！");
        Expect(max, Fix64.Zero - min, "减法溢出了！！！！！");
        Expect(max, (Fix64)(3 << 29) * (Fix64)2, "乘法正溢出了！！！！！");
        Expect(min, (Fix64)(3 << 29) * (Fix64)(-2), "乘法负溢出了！！！！！");
        Expect(max, max / half, "除法溢出了！！！！！");
        // The product 4294967296 saturates without a report, as does the negation below, while
        // 3221225472 above was reported.
        Expect(max, large * (Fix64)4);
        Expect(max, -min);
    }

    /// <summary>
    /// The operation has already run when its result arrives here, so _errors holds just its
    /// messages. They are cleared for the next one.
    /// </summary>
    void Expect(Fix64 expected, Fix64 result, params string[] errors)
    {
        Assert.Equal(expected, result);
        Assert.Equal(errors, _errors);
        _errors.Clear();
    }

    void ILogger.Error(object? message) => _errors.Add(message?.ToString());
    void ILogger.Debug(object? message) { }
    void ILogger.Warning(object? message) { }
    void ILogger.Exception(Exception e) { }
    void ILogger.Assert(bool condition, string message) { }
}
