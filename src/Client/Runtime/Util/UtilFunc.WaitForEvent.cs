namespace Skarn.Client;

public static partial class UtilFunc
{
    /// <summary>Lets a routine wait for another thread. Without a number of seconds it waits as long as it takes.</summary>
    public sealed class WaitForEvent(AutoResetEvent auto_event, double seconds) : IWait
    {
        readonly long mStartTime = Now;

        static long Now => DateTime.Now.Ticks / TimeSpan.TicksPerSecond;

        /// <summary>The answer that the event has come is given once.</summary>
        public bool keepWaiting => !auto_event.WaitOne(0) && (seconds <= 0 || Now - mStartTime < seconds);

        public bool IsDone => !keepWaiting;
    }
}
