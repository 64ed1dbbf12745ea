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

    public static void OneMillisecond() => Thread.Sleep(1);

    [DllImport("winmm.dll")]
    static extern uint timeBeginPeriod(uint milliseconds);
}
