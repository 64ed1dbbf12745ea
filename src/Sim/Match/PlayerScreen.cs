namespace Skarn.Sim;

/// <summary>
/// What a player's own screen has told of where he is, and how much of it can be true. The screen hears late of what skills and blows do to him,
/// and a changed program could tell anything. Distances are scene units, times milliseconds of the battle.
/// </summary>
sealed class PlayerScreen
{
    /// <summary>So long a place may be on its way that the screen would not tell any more.</summary>
    const int LongestDelay = 1000;

    /// <summary>After a line that stood still, so long a way may come at once. No walk lasts longer without a word from the player.</summary>
    const int LongestSilence = 3000;

    /// <summary>One word may take so much longer than the next.</summary>
    const int Jitter = 800;

    /// <summary>Where a skill or a blow took the player away, and until when the screen may not know of it.</summary>
    (Point3 Place, int Until)? mTakenFrom;

    /// <summary>Of the last place that was believed.</summary>
    Point3 mPlace;
    int mTime, mSpeed;

    /// <summary>For how much more walking than was told there has been time.</summary>
    int mTimeLeft = LongestSilence;

    /// <summary>The player was taken away from there, which lasts so long. What still tells of that place soon after is old.</summary>
    public void TakenFrom(Point3 place, int now, int time) => mTakenFrom = (place, now + time + LongestDelay);

    /// <summary>Whether it tells of the player where he is now, not where a skill or a blow has taken him away.</summary>
    public bool IsUpToDate(Point3 claimed, Point3 position, int now)
    {
        if (mTakenFrom is { } old && now < old.Until && Point3.Distance2D(claimed, old.Place) < Point3.Distance2D(claimed, position)) return false;
        // Whatever follows is told with the new place in view.
        mTakenFrom = null;
        return true;
    }

    /// <summary>Whether the player can have walked there by now. Each place may be a little ahead of the battle, but all together must not be faster than he is.</summary>
    public bool HadTime(Point3 claimed, Point3 position, int speed, int now)
    {
        var fastest = Math.Max(speed, mSpeed); // He may have been faster until now.
        var time = Math.Min(now - mTime, LongestSilence);
        // Who is further away than he can have walked was brought there: his way begins anew.
        var from = TimeFor(mPlace, position, fastest) > time + Engine.frameTick * 2 ? position : mPlace;
        // What a silence leaves is for those places that come together with the first one after it. A little more is for what the battle corrects.
        var timeLeft = Math.Max(mTimeLeft - time, Math.Min(mTimeLeft, Jitter)) + time + time / 32 - TimeFor(from, claimed, fastest);
        if (timeLeft < 0) return false;
        (mPlace, mTime, mSpeed, mTimeLeft) = (claimed, now, speed, timeLeft);
        return true;
    }

    static int TimeFor(Point3 from, Point3 to, int speed) => Point3.Distance2D(from, to) is > 0 and var way ? speed > 0 ? 1000 * way / speed : int.MaxValue : 0;
}
