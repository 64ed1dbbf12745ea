namespace Skarn.ContentBuilder;

static class Loudness
{
    const int Window = SoundClip.Rate * 2 / 5, Hop = SoundClip.Rate / 10;

    /// <summary>How loud the loudest moment seems, as the height of a steady wave: ears hear high tones better, and short ones less.</summary>
    public static float Of(Tape tape)
    {
        var power = new double[tape.Length / Hop + 1];
        foreach (var channel in (float[][])[tape.Left, tape.Right])
        {
            Filter low = new(), high = new();
            low.Tune(60);
            high.Tune(1500);
            for (var i = 0; i < channel.Length; i++)
            {
                var heard = low.Run(channel[i]).High;
                heard += high.Run(heard).High * 0.6f;
                power[i / Hop] += heard * heard;
            }
        }
        var loudest = 0d;
        for (var i = 0; i < power.Length; i++) loudest = Math.Max(loudest, power.Skip(i).Take(Window / Hop).Sum());
        return (float)Math.Sqrt(loudest / Window);
    }
}
