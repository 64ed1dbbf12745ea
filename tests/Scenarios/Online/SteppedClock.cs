namespace Skarn.Scenarios;

/// <summary>The server's clock, which stands still until it is moved.</summary>
sealed class SteppedClock : TimeProvider
{
    long _milliseconds;

    public override long TimestampFrequency => 1000;

    public override long GetTimestamp() => _milliseconds;

    public void Advance(int milliseconds) => _milliseconds += milliseconds;
}
