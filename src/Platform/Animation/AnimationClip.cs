namespace Skarn.Platform;

/// <summary>A movement of named joints, as written in a model recipe: each channel turns, shifts or scales one joint about one axis.</summary>
public sealed class AnimationClip : Asset
{
    public enum Channel { TurnX, TurnY, TurnZ, ShiftX, ShiftY, ShiftZ, SizeX, SizeY, SizeZ }

    /// <summary>Keys in order; their time runs from 0 to 1 over the clip's length; smooth steps between them.</summary>
    public readonly record struct Track(string Joint, Channel Channel, (float Time, float Value)[] Keys);

    public required float Length { get; init; }
    public bool Loop { get; init; }
    public required Track[] Tracks { get; init; }

    public static float Sample(ReadOnlySpan<(float Time, float Value)> keys, float time)
    {
        if (time <= keys[0].Time) return keys[0].Value;
        for (var i = 1; i < keys.Length; i++)
        {
            if (time > keys[i].Time) continue;
            var t = (time - keys[i - 1].Time) / MathF.Max(1e-5f, keys[i].Time - keys[i - 1].Time);
            return float.Lerp(keys[i - 1].Value, keys[i].Value, t * t * (3 - 2 * t));
        }
        return keys[^1].Value;
    }
}
