namespace Skarn.Platform.Tests;

/// <summary>A fresh game loop whose failures are kept. Disposing it fails the test when one was not looked at.</summary>
public sealed class TestLoop : IDisposable
{
    readonly List<string> _failures = [];

    static TestLoop()
    {
        // Nothing of the player who runs the tests is read or changed.
        AppFolders.Data = Directory.CreateTempSubdirectory("skarn-data-").FullName;
        AppDomain.CurrentDomain.ProcessExit += static (_, _) => Directory.Delete(AppFolders.Data, recursive: true);
    }

    public TestLoop()
    {
        GameLoop.Restart();
        GameLoop.Failed += Keep;
    }

    void Keep(Exception e) => _failures.Add(e is ContentError ? e.ToString() : e.Message);

    public void Step(int frames = 1, float seconds = 0.02f)
    {
        for (var i = 0; i < frames; i++) GameLoop.Current.Step(seconds);
    }

    public void StepUntilDone(IWait wait)
    {
        for (var i = 0; !wait.IsDone; i++)
        {
            Assert.True(i < 10_000_000, "it never ends");
            Step();
        }
    }

    /// <summary>What has failed since the last look.</summary>
    public string[] TakeFailures()
    {
        string[] taken = [.. _failures];
        _failures.Clear();
        return taken;
    }

    public void Dispose()
    {
        GameLoop.Failed -= Keep;
        GameLoop.Restart();
        Assert.Empty(_failures);
    }
}
