namespace Skarn.BattleRunner;

/// <summary>Keeps the errors that the game and its battles write, and drops the rest. Both write from threads of their own.</summary>
public sealed class ErrorLog : ILogger
{
    readonly List<string> _errors = [];

    /// <summary>The errors since the last call.</summary>
    public string[] Take()
    {
        lock (_errors)
        {
            string[] taken = [.. _errors];
            _errors.Clear();
            return taken;
        }
    }

    public void Add(object? message)
    {
        lock (_errors) _errors.Add($"{message}");
    }

    void ILogger.Debug(object? message) { }
    void ILogger.Warning(object? message) { }
    void ILogger.Error(object? message) => Add(message);
    void ILogger.Exception(Exception e) => Add(e);
    void ILogger.Assert(bool condition, string message) => Add(message);
}
