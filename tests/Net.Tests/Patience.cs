namespace Skarn.Net.Tests;

/// <summary>Waits for what sockets and the network thread do in their own time, but not for ever.</summary>
static class Patience
{
    /// <summary>Of the processor's time: on a busy machine a test may get little of it.</summary>
    static readonly TimeSpan Limit = TimeSpan.FromSeconds(10);

    public static void Until(Func<bool> done)
    {
        var start = Environment.CpuUsage.TotalTime;
        while (!done())
        {
            Assert.True(Environment.CpuUsage.TotalTime - start < Limit, "It never happened.");
            Thread.Yield();
        }
    }
}
