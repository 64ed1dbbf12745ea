namespace Skarn.Client;

/// <summary>When a kind of battle is open in a week.</summary>
public sealed class OpenTime
{
    public int weekDay;
    public int beginHour, beginMinute, beginSecond;
    public int endHour, endMinute, endSecond;
}
