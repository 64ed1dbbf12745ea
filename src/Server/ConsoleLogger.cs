namespace Skarn.Server;

/// <summary>
/// The log of a server that runs by itself. Lines that come again are written once and then counted, with a sum each minute: whoever floods
/// the server must not fill its disk.
/// </summary>
sealed class ConsoleLogger : ILogger
{
    // Different ones of a kind in a minute. Warnings can be provoked from outside, and must not hide errors.
    const int MostLines = 20;
    const string Others = "Too many different lines. The rest is only counted.";

    static readonly TimeSpan Minute = TimeSpan.FromMinutes(1);

    readonly Lock _writing = new();
    readonly Dictionary<string, Dictionary<string, int>> _counts = new() { ["warning"] = [], ["error"] = [] };
    readonly Timer _timer;

    public ConsoleLogger() => _timer = new(_ => SumUp(), null, Minute, Minute);

    static void Print(string kind, string line) => Console.WriteLine($"{DateTime.Now:HH:mm:ss} {kind} {line}");

    void Write(string kind, object? message)
    {
        var line = $"{message}";
        lock (_writing)
        {
            var counts = _counts[kind];
            if (counts.Count >= MostLines && !counts.ContainsKey(line)) line = Others;
            if (!counts.TryAdd(line, 0)) counts[line]++;
            else Print(kind, line);
        }
    }

    void SumUp()
    {
        lock (_writing)
        {
            foreach (var (kind, counts) in _counts)
            {
                foreach (var (line, count) in counts)
                {
                    if (count > 0) Print(kind, $"{count} times more: {line}");
                }
                counts.Clear();
            }
        }
    }

    /// <summary>Mostly what the connections say to each other.</summary>
    public void Debug(object? message) { }

    public void Warning(object? message) => Write("warning", message);
    public void Error(object? message) => Write("error", message);
    public void Exception(Exception e) => Write("error", e);
    public void Assert(bool condition, string message) => Write("error", message);
}
