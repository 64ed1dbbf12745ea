namespace Skarn.Server.Tests;

/// <summary>The clock of lobby and battles, which stands still until it is moved.</summary>
sealed class SteppedClock : TimeProvider
{
    long _milliseconds;

    public override long TimestampFrequency => 1000;

    public override long GetTimestamp() => _milliseconds;

    public void Advance(int milliseconds) => _milliseconds += milliseconds;
}
