namespace Skarn.ContentBuilder;

/// <summary>Two channels of sound while it is made.</summary>
sealed class Tape(float[] left, float[] right)
{
    public Tape(int length) : this(new float[length], new float[length]) { }

    public float[] Left => left;
    public float[] Right => right;
    public int Length => left.Length;

    public void Add(Tape other, int start, float left, float right)
    {
        Add(Left, other.Left, start, left);
        Add(Right, other.Right, start, right);
    }

    static void Add(float[] target, float[] source, int start, float volume)
    {
        var count = Math.Min(source.Length, target.Length - start);
        for (var i = 0; i < count; i++) target[start + i] += source[i] * volume;
    }

    /// <summary>The first part of it. In a loop, what rings on after it is heard over its beginning.</summary>
    public Tape Cut(int length, bool loop) => new(Cut(left, length, loop), Cut(right, length, loop));

    static float[] Cut(float[] channel, int length, bool loop)
    {
        var kept = channel[..length];
        for (var i = length; loop && i < channel.Length; i++) kept[i % length] += channel[i];
        return kept;
    }
}
