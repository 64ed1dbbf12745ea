namespace Skarn.Foundation;

/// <summary>The one logging facade. Silent until the client installs its sink at start-up.</summary>
public static class Logger
{
    static ILogger? logger;

    public static void SetLogger(ILogger? sink) => logger = sink;

    public static void Debug(object? message) => logger?.Debug(message);
    public static void Warning(object? message) => logger?.Warning(message);
    public static void Error(object? message) => logger?.Error(message);
    public static void Exception(Exception e) => logger?.Exception(e);

    public static void Assert(bool condition, string message)
    {
        if (!condition) logger?.Assert(false, message);
    }
}
