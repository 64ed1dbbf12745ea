using System.Collections.Concurrent;

namespace Skarn.Client.Tests;

/// <summary>What a battle says about itself, from any thread. Only errors are kept.</summary>
sealed class BattleLog : ILogger
{
    public ConcurrentQueue<string> Errors { get; } = new();

    public void Debug(object? message) { }
    public void Warning(object? message) { }
    public void Error(object? message) => Errors.Enqueue($"{message}");
    public void Exception(Exception e) => Errors.Enqueue($"{e}");
    public void Assert(bool condition, string message) => Errors.Enqueue(message);
}
