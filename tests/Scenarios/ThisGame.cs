using Skarn.Net;
using Skarn.Platform;

namespace Skarn.Scenarios;

/// <summary>The game of the test's own process.</summary>
static class ThisGame
{
    /// <summary>Lets frames pass until something is true. They are counted, not seconds: a busy machine needs more of those.</summary>
    public static void StepUntil(Func<bool> condition)
    {
        for (var frame = 0; !condition(); frame++)
        {
            Assert.True(frame < 60_000, "it never happens");
            GameLoop.Current.Step(0.02f);
            // Files and answers come on other threads, which need the processor too.
            FineSleep.OneMillisecond();
        }
    }
}
