/*
 * Checks how Logger hands lines to the ILogger set last, and how CallBacks reports a handler that
 * throws. Each test sets a Sink that writes calls down as text, acts, and compares the lines in
 * order. Logger keeps its sink in static state, so Dispose takes it out again after each test.
 */
namespace Skarn.Foundation.Tests;

/// <summary>
/// Classes of one xUnit collection do not run side by side, so no other class in it can swap the
/// static sink midway.
/// </summary>
[Collection("Logger")]
public sealed class LoggerTests : IDisposable
{
    sealed class Sink : ILogger
    {
        public List<string> Lines { get; } = [];

        public void Debug(object? message) => Lines.Add("debug " + message);
        public void Warning(object? message) => Lines.Add("warning " + message);
        public void Error(object? message) => Lines.Add("error " + message);
        public void Exception(Exception e) => Lines.Add("exception " + e.Message);
        public void Assert(bool condition, string message) => Lines.Add($"assert {condition} {message}");
    }

    readonly Sink _sink = new();

    public void Dispose() => Logger.SetLogger(null);

    [Fact]
    public void Lines_reach_the_present_sink_and_only_failed_assertions_do()
    {
        Logger.SetLogger(null);
        Logger.Error("lost");
        Logger.SetLogger(_sink);

        Logger.Debug(1);
        Logger.Warning("careful");
        Logger.Error("bad");
        Logger.Exception(new("worse"));
        Logger.Assert(true, "fine");
        Logger.Assert(false, "odd");

        Assert.Equal(["debug 1", "warning careful", "error bad", "exception worse", "assert False odd"], _sink.Lines);
    }

    [Fact]
    public void A_failing_handler_is_logged_and_ends_only_that_call()
    {
        Logger.SetLogger(_sink);
        var calls = 0;
        var callbacks = new CallBacks<int>();
        callbacks.Add(_ => calls++);
        callbacks.Add(arg =>
        {
            // With 1 the first handler has counted and the third is skipped, so calls is 1; with 2
            // both count, giving 1 + 1 + 10 = 12.
            if (arg == 1) throw new("broken handler");
        });
        callbacks.Add(_ => calls += 10);

        callbacks.Invoke(1);
        Assert.Equal(1, calls);
        Assert.Equal(["exception broken handler"], _sink.Lines);

        callbacks.Invoke(2);
        Assert.Equal(12, calls);
    }
}
