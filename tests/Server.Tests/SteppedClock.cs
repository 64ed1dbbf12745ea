namespace Skarn.Server.Tests;

/// <summary>The clock of lobby and battles, which stands still until it is moved.</summary>
sealed class SteppedClock : TimeProvider
{
    long _milliseconds;

    /// <summary>What the calendar says. It moves only by hand, apart from the time that passes.</summary>
    public DateTime Date { get; set; } = new(2026, 6, 3, 12, 0, 0, DateTimeKind.Utc);

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public override DateTimeOffset GetUtcNow() => Date;

    public override long TimestampFrequency => 1000;

    public override long GetTimestamp() => _milliseconds;

    public void Advance(int milliseconds) => _milliseconds += milliseconds;
}
