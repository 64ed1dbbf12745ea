using System.Diagnostics;

namespace Skarn.Net.Tests;

/// <summary>Waits for what sockets and the network thread do in their own time, but not for ever.</summary>
static class Patience
{
    static readonly TimeSpan Limit = TimeSpan.FromSeconds(10);

    public static void Until(Func<bool> done)
    {
        var start = Stopwatch.GetTimestamp();
        while (!done())
        {
            Assert.True(Stopwatch.GetElapsedTime(start) < Limit, "It never happened.");
            Thread.Yield();
        }
    }
}
