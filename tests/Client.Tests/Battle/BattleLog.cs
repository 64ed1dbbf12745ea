using System.Collections.Concurrent;

namespace Skarn.Client.Tests;

/// <summary>What a battle says about itself, from any thread. Only errors are kept.</summary>
sealed class BattleLog : ILogger
{
    public ConcurrentQueue<string> Errors { get; } = new();

    /// <summary>Called with each warning: the engine says so when it is about to catch up.</summary>
    public Action? Warned { private get; set; }

    public void Debug(object? message) { }
    public void Warning(object? message) => Warned?.Invoke();
    public void Error(object? message) => Errors.Enqueue($"{message}");
    public void Exception(Exception e) => Errors.Enqueue($"{e}");
    public void Assert(bool condition, string message) => Errors.Enqueue(message);
}
