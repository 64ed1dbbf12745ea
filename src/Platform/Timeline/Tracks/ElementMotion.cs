/*
 * Keeps the values that motion clips give a piece of UI and offers them through IAppearance. Show
 * chooses one clip for each property separately and samples its curve or gradient at that clip's
 * progress, so one clip can rule the scale while another rules the colour. Weights play no part in
 * it.
 */
using System.Numerics;

namespace Skarn.Platform;

/// <summary>Present on a piece of UI while a <see cref="MotionTrack"/> moves it.</summary>
sealed class ElementMotion : Component, IAppearance
{
    /// <summary>
    /// These starting values change nothing. A property that no clip speaks of keeps what it had.
    /// </summary>
    float _scale = 1, _width = 1, _alpha = 1, _x, _y, _turn;
    Color _color = Color.White;

    Color IAppearance.Tint => _color * new Color(1, 1, 1, _alpha);
    float IAppearance.Scale => _scale;
    bool? IAppearance.Disabled => null;

    /// <summary>
    /// The order matters: scaling and turning come before the move, so the offset is neither scaled
    /// nor turned. Width stretches only the horizontal axis.
    /// </summary>
    Matrix3x2 IAppearance.Movement =>
        Matrix3x2.CreateScale(_scale * _width, _scale) * Matrix3x2.CreateRotation(_turn * MathF.PI / 180) * Matrix3x2.CreateTranslation(_x, _y);

    public void Show(ReadOnlySpan<PlayingClip> clips, double time)
    {
        Set(ref _scale, clips, time, static clip => clip.Scale);
        Set(ref _width, clips, time, static clip => clip.Width);
        Set(ref _alpha, clips, time, static clip => clip.Alpha);
        Set(ref _x, clips, time, static clip => clip.X);
        Set(ref _y, clips, time, static clip => clip.Y);
        Set(ref _turn, clips, time, static clip => clip.Turn);
        if (Ruling(clips, time, static clip => clip.Color) is var (gradient, progress)) _color = gradient.At(progress);
    }

    static void Set(ref float value, ReadOnlySpan<PlayingClip> clips, double time, Func<MotionClip, Curve?> curveOf)
    {
        if (Ruling(clips, time, curveOf) is var (curve, progress)) value = curve.At(progress);
    }

    /// <summary>Of the clips that say something, the last one that has begun, else the first.</summary>
    static (T Said, float Progress)? Ruling<T>(ReadOnlySpan<PlayingClip> clips, double time, Func<MotionClip, T?> saidBy) where T : class
    {
        (T, float)? ruling = null;
        foreach (var playing in clips)
        {
            // Later means later in the track's order, not by start. With clips at 1 and 3, each 2
            // seconds long, time 0.5 takes the first at progress 0, and time 4 the second at (4 -
            // 3) / 2 = 0.5. After its end a clip rules on at progress 1.
            if (playing.Clip is MotionClip clip && saidBy(clip) is { } said && (ruling is null || time >= clip.Start))
                ruling = (said, clip.Duration > 0 ? (float)Math.Clamp((time - clip.Start) / clip.Duration, 0, 1) : 1);
        }
        return ruling;
    }
}
