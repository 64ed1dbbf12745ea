namespace Skarn.Platform;

/// <summary>The waits that belong to the loop itself.</summary>
public static class Wait
{
    /// <summary>Goes on after the next fixed step.</summary>
    public static readonly IWait FixedStep = new Never();
    /// <summary>Goes on after this frame was drawn.</summary>
    public static readonly IWait EndOfFrame = new Never();

    /// <summary>Seconds of game time.</summary>
    public static IWait Seconds(float seconds) => new Condition(EndsAt(Time.Now + seconds));

    public static IWait Until(Func<bool> condition) => new Condition(condition);

    static Func<bool> EndsAt(double end) => () => Time.Now >= end;

    // The routine host knows these two by identity.
    sealed class Never : IWait
    {
        public bool IsDone => false;
    }

    sealed class Condition(Func<bool> isDone) : IWait
    {
        public bool IsDone => isDone();
    }
}
