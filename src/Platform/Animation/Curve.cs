namespace Skarn.Platform;

/// <summary>A value over time through keys, cubic between them by their tangents; constant before the first and after the last.</summary>
public sealed class Curve(params Curve.Key[] keys)
{
    public readonly record struct Key(float Time, float Value, float In = 0, float Out = 0);

    public Key[] Keys { get; } = keys;

    public float Length => Keys.Length == 0 ? 0 : Keys[^1].Time;

    public float At(float time)
    {
        if (Keys.Length == 0) return 0;
        if (time <= Keys[0].Time) return Keys[0].Value;
        for (var i = 1; i < Keys.Length; i++)
        {
            if (time >= Keys[i].Time) continue;
            Key from = Keys[i - 1], to = Keys[i];
            float length = to.Time - from.Time, t = (time - from.Time) / length, t2 = t * t, t3 = t2 * t;
            return (2 * t3 - 3 * t2 + 1) * from.Value + (t3 - 2 * t2 + t) * length * from.Out
                + (3 * t2 - 2 * t3) * to.Value + (t3 - t2) * length * to.In;
        }
        return Keys[^1].Value;
    }
}
