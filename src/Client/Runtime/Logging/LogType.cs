namespace Skarn.Client;

/// <summary>The names stand in the log file. Their numbers do not say what is worse: see <see cref="CustomLoggerHandler"/>.</summary>
public enum LogType { Error, Assert, Warning, Log, Exception }
