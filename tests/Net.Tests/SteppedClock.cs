namespace Skarn.Net.Tests;

/// <summary>A clock that stands still until it is moved. Its date can be set without moving it, as players do.</summary>
sealed class SteppedClock : TimeProvider
{
    long _milliseconds;

    public DateTimeOffset Date { get; set; } = new(2020, 1, 2, 3, 4, 5, TimeSpan.Zero);

    public override long TimestampFrequency => 1000;

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public override long GetTimestamp() => _milliseconds;

    public override DateTimeOffset GetUtcNow() => Date;

    public void Advance(int milliseconds)
    {
        _milliseconds += milliseconds;
        Date = Date.AddMilliseconds(milliseconds);
    }
}
