namespace Skarn.Server;

/// <summary>The log of a server that runs by itself.</summary>
sealed class ConsoleLogger : ILogger
{
    static void Write(string kind, object? message) => Console.WriteLine($"{DateTime.Now:HH:mm:ss} {kind} {message}");

    /// <summary>Mostly what the connections say to each other.</summary>
    public void Debug(object? message) { }

    public void Warning(object? message) => Write("warning", message);
    public void Error(object? message) => Write("error", message);
    public void Exception(Exception e) => Write("error", e);
    public void Assert(bool condition, string message) => Write("error", message);
}
