namespace Skarn.Foundation;

/// <summary>Where the log lines of the whole client end up. Called from any thread.</summary>
public interface ILogger
{
    void Debug(object? message);
    void Warning(object? message);
    void Error(object? message);
    void Exception(Exception e);
    void Assert(bool condition, string message);
}
