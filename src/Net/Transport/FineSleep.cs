using System.Runtime.InteropServices;

namespace Skarn.Net;

/// <summary>The pause between two passes over all connections.</summary>
public static class FineSleep
{
    static FineSleep()
    {
        // Windows rounds a sleep up to 15 ms unless the process asks for better.
        if (OperatingSystem.IsWindows()) _ = timeBeginPeriod(1);
    }

    /// <summary>Less if <paramref name="wake"/> is set.</summary>
    public static void OneMillisecond(WaitHandle? wake = null)
    {
        if (wake == null) Thread.Sleep(1);
        else wake.WaitOne(1);
    }

    [DllImport("winmm.dll")]
    static extern uint timeBeginPeriod(uint milliseconds);
}
