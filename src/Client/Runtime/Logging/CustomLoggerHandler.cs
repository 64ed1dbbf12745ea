using System.Globalization;
using System.Text;

namespace Skarn.Client;

/// <summary>
/// Where every line of the program's log ends up: in the log file, while it is open, and warnings and worse on the console
/// too. Lines come from any thread; one thread of its own writes them, so that nobody waits for the disk.
/// </summary>
public sealed class CustomLoggerHandler : ILogger
{
    readonly record struct LogItem(LogType logType, DateTime logTime, string message, string stackTrace);

    readonly object mLockMsg = new();
    Queue<LogItem> mQueueContentFront = [], mQueueContentBack = [];
    Thread? mThread;
    /// <summary>Nothing is queued any more; what is there is still written.</summary>
    bool mQuit = true;

    public LogType filterLogType { get; set; } = LogType.Log;
    public string logPath { get; private set; } = "";

    /// <summary>Begins a new file for this run.</summary>
    public void Init()
    {
        logPath = Path.Combine(AppFolders.Data, "skarn.log");
        Console.WriteLine("Log: " + logPath);
        try
        {
            // Someone may still read the former one: it keeps its own.
            File.Delete(logPath);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Exception(e);
        }
        GameLoop.Failed += Exception;
        AppDomain.CurrentDomain.UnhandledException += UnhandledExceptionEventHandler;
        AppDomain.CurrentDomain.ProcessExit += OnProcessExit;
        mQuit = false;
        mThread = new(DoWait) { Name = "Log", IsBackground = true };
        mThread.Start();
    }

    /// <summary>Returns when everything said so far stands in the file.</summary>
    public void Shut()
    {
        GameLoop.Failed -= Exception;
        AppDomain.CurrentDomain.UnhandledException -= UnhandledExceptionEventHandler;
        AppDomain.CurrentDomain.ProcessExit -= OnProcessExit;
        lock (mLockMsg)
        {
            mQuit = true;
            Monitor.Pulse(mLockMsg);
        }
        mThread?.Join();
    }

    public void Debug(object? message) => Log(LogType.Log, message?.ToString() ?? "");
    public void Warning(object? message) => Log(LogType.Warning, message?.ToString() ?? "");
    public void Error(object? message) => Log(LogType.Error, message?.ToString() ?? "", Environment.StackTrace);
    public void Exception(Exception e) => Log(LogType.Exception, e is ContentError ? e.ToString() : $"{e.GetType().Name}: {e.Message}", $"{e.InnerException}{e.StackTrace}");
    public void Assert(bool condition, string message) { }

    void Log(LogType type, string message, string stackTrace = "")
    {
        if (Severity(type) < Severity(filterLogType)) return;
        if (type != LogType.Log) Console.Error.WriteLine(message);
        lock (mLockMsg)
        {
            if (mQuit) return;
            mQueueContentFront.Enqueue(new(type, DateTime.Now, message, stackTrace));
            Monitor.Pulse(mLockMsg);
        }
    }

    static int Severity(LogType type) => type switch
    {
        LogType.Log => 0,
        LogType.Warning => 1,
        LogType.Assert => 2,
        LogType.Error => 3,
        _ => 4,
    };

    void UnhandledExceptionEventHandler(object sender, UnhandledExceptionEventArgs e)
    {
        if (e.ExceptionObject is Exception exception) Exception(exception);
        if (e.IsTerminating) Shut();
    }

    void OnProcessExit(object? sender, EventArgs e) => Shut();

    // ---- on the writing thread

    void DoWait()
    {
        try
        {
            // Others read it while it grows, such as the upload of a report.
            using var file = new FileStream(logPath, FileMode.Create, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete);
            using var writer = new StreamWriter(file, new UTF8Encoding(encoderShouldEmitUTF8Identifier: false));
            while (TakeQueue()) WriteLogFile(writer);
        }
        catch (Exception e)
        {
            TellFailure(e);
            // Without a writer the queue would only grow.
            lock (mLockMsg) mQuit = true;
        }
    }

    /// <summary>Waits until there is something to write. False when nothing more will come.</summary>
    bool TakeQueue()
    {
        lock (mLockMsg)
        {
            while (mQueueContentFront.Count == 0 && !mQuit) Monitor.Wait(mLockMsg);
            (mQueueContentFront, mQueueContentBack) = (mQueueContentBack, mQueueContentFront);
            return mQueueContentBack.Count > 0;
        }
    }

    void WriteLogFile(StreamWriter writer)
    {
        try
        {
            while (mQueueContentBack.TryDequeue(out var item))
            {
                writer.WriteLine(string.Create(CultureInfo.InvariantCulture,
                    $"{item.logTime:yyyy-MM-dd HH:mm:ss:fff}|{Environment.CurrentManagedThreadId}|{item.logType}|{item.message}|{item.stackTrace}"));
            }
            writer.Flush();
        }
        catch (IOException e)
        {
            // What did not fit is lost; later lines may fit again.
            mQueueContentBack.Clear();
            TellFailure(e);
        }
    }

    // Not to the log: a full disk would fill the queue with its own complaints.
    static void TellFailure(Exception e) => Console.Error.WriteLine("The log cannot be written: " + e.Message);
}
