namespace Skarn.Client;

/// <summary>Opens the log file when the program starts and closes it when everything else has ended.</summary>
public sealed class CustomLogger : SingleComponent<CustomLogger>
{
    public static CustomLoggerHandler LoggerHandler { get; } = new();

    /// <summary>What is less severe is left out.</summary>
    public LogType logType = LogType.Log;

    // Without the base: nobody looks for this one.
    protected override void OnCreated()
    {
        LoggerHandler.Init();
        LoggerHandler.filterLogType = logType;
        Logger.SetLogger(LoggerHandler);
        Node.KeepAcrossScenes();
        // The last to go hears what the others say at their end.
        Application.Quitting += Node.MoveToLast;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Application.Quitting -= Node.MoveToLast;
        LoggerHandler.Shut();
    }
}
