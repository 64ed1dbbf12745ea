namespace Skarn.ContentBuilder;

/// <summary>What the walls give back: eight ways that feed one another, each a little duller every time.</summary>
static class Hall
{
    const float Dullness = 0.35f;

    // Without a common measure, or some tones would ring.
    static readonly int[] Ways = [691, 797, 929, 1087, 1259, 1459, 1693, 1949];
    static readonly int[] Blurs = [113, 337, 241];

    /// <param name="dry">What the room hears.</param>
    /// <param name="time">Until it has faded by 60 decibels.</param>
    public static Tape Answer(Tape dry, float time)
    {
        var wet = new Tape(dry.Length);
        float[] left = Blur(dry.Left), right = Blur(dry.Right);
        var lines = Array.ConvertAll(Ways, static way => new float[way]);
        var keeps = Array.ConvertAll(Ways, way => MathF.Pow(10, -3f * way / time / SoundClip.Rate));
        var dull = new float[Ways.Length];
        for (var i = 0; i < dry.Length; i++)
        {
            var sum = 0f;
            for (var way = 0; way < Ways.Length; way++)
            {
                dull[way] += (lines[way][i % Ways[way]] - dull[way]) * (1 - Dullness);
                sum += dull[way];
            }
            for (var way = 0; way < Ways.Length; way++)
            {
                var isLeft = way % 2 == 0;
                (isLeft ? wet.Left : wet.Right)[i] += way % 4 < 2 ? dull[way] : -dull[way];
                lines[way][i % Ways[way]] = (isLeft ? left[i] : right[i]) + (dull[way] - sum * 2 / Ways.Length) * keeps[way];
            }
        }
        return wet;
    }

    /// <summary>Spreads every beat over some milliseconds; bass stays out, for it would boom.</summary>
    static float[] Blur(float[] channel)
    {
        var high = new Filter();
        high.Tune(220);
        var blurred = Array.ConvertAll(channel, sample => high.Run(sample).High);
        foreach (var length in Blurs)
        {
            var line = new float[length];
            for (var i = 0; i < blurred.Length; i++)
            {
                var late = line[i % length];
                var now = blurred[i] + late * 0.6f;
                line[i % length] = now;
                blurred[i] = late - now * 0.6f;
            }
        }
        return blurred;
    }
}
