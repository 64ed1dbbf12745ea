/*
 * Checks what CustomLogger writes to its file, which lines it leaves out and that a log that
 * cannot be written does no harm. Start switches the logger on with the least severity to keep;
 * the test then speaks through Logger, and End closes the application and reads the file back.
 */
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class LogTests : IDisposable
{
    readonly TestClient _client = new();
    /// <summary>
    /// Inactive, so that the logger added in Start does not wake before its node is switched on
    /// there.
    /// </summary>
    readonly Node _node = new("log", active: false);

    public void Dispose() => _client.Dispose();

    /// <summary>
    /// Speaks while the application ends, which shows that the log is closed only after the nodes
    /// are destroyed.
    /// </summary>
    sealed class LastWords : Component
    {
        protected override void OnDestroyed() => Logger.Debug("and the last word");
    }

    [Fact]
    public void Everything_said_until_the_end_stands_in_the_file()
    {
        File.WriteAllText(Path.Combine(AppFolders.Data, "skarn.log"), "of the run before");
        Start(LogType.Log);
        new Node("late").Add<LastWords>();
        Parallel.For(0, 100, static i => Logger.Debug($"from many threads {i}"));
        Logger.Warning("odd");
        Logger.Assert(false, "never written");
        GameLoop.Current.Routines.Start(Fail());
        _client.TakeErrors();

        var log = End();
        // 100 lines from the threads, the warning, the routine's exception and the last word; the
        // failed Assert adds none. The threads may come in any order, so only their number and
        // difference are checked.
        Assert.Equal(103, log.Length);
        Assert.Matches(@"^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d:\d{3}\|\d+\|Log\|from many threads \d+\|$", log[0]);
        Assert.Equal(100, log.Where(static line => line.Contains("from many threads")).Distinct().Count());
        Assert.EndsWith("|Warning|odd|", log[100]);
        Assert.Contains("|Exception|InvalidOperationException: a routine broke|", log[101]);
        Assert.EndsWith("|Log|and the last word|", log[^1]);
    }

    /// <summary>
    /// The exception is thrown inside the running routine, at its first move, not when Fail is
    /// called.
    /// </summary>
    static IEnumerator<IWait?> Fail()
    {
        yield return Fault();
        static IWait Fault() => throw new InvalidOperationException("a routine broke");
    }

    [Fact]
    public void What_is_not_severe_enough_is_left_out()
    {
        Start(LogType.Error);
        Logger.Debug("quiet");
        Logger.Warning("odd");
        Logger.Error("wrong");
        Logger.Exception(new InvalidOperationException("broken"));
        // Exceptions pass the limit for errors. A line reads time|number|type|message|, so the
        // message is part 3.
        Assert.Equal(["wrong", "InvalidOperationException: broken"], End().Select(static line => line.Split('|')[3]));
    }

    [Fact]
    public void The_game_goes_on_when_the_log_cannot_be_written()
    {
        var folder = Path.Combine(AppFolders.Data, "skarn.log");
        File.Delete(folder);
        // A folder in the file's place keeps the log from being opened. The test passes if nothing
        // throws, and removes the folder so that later tests can write.
        Directory.CreateDirectory(folder);
        try
        {
            Start(LogType.Log);
            Logger.Debug("into the void");
            Application.End();
        }
        finally
        {
            Directory.Delete(folder);
        }
    }

    void Start(LogType logType)
    {
        _node.Add(new CustomLogger { logType = logType });
        _node.Active = true;
    }

    /// <summary>What was said, without the lines of stack traces.</summary>
    static string[] End()
    {
        // Reading comes after the end, when the last lines have been written. A full entry has
        // four bars; lines with fewer are dropped.
        Application.End();
        return [.. File.ReadAllLines(CustomLogger.LoggerHandler.logPath).Where(static line => line.Count('|') >= 4)];
    }
}
