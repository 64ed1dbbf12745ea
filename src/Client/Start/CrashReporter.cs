using System.Globalization;

namespace Skarn.Client;

/// <summary>Keeps what the program failed at, and tells the developers as soon as the player is in the game again: after the end of the program there is no way to.</summary>
public sealed class CrashReporter
{
    /// <summary>A fault may come back in every frame.</summary>
    const int MostReports = 10;
    const int LongestReport = 10_000;
    /// <summary>In bytes. A player who never gets into the game tells nobody, and may try for long.</summary>
    const int MostKept = 1 << 20;

    readonly Lock m_Lock = new();
    readonly string m_Path = Path.Combine(AppFolders.Data, "crashes.txt");
    readonly string m_Build;
    readonly HashSet<string> m_Known = [];

    public CrashReporter(string channel, string version)
    {
        m_Build = $"{channel}|{version}";
        GameLoop.Failed += Keep;
        AppDomain.CurrentDomain.UnhandledException += OnUnhandledException;
        Logger.Debug("CrashReporter started");
    }

    public void Stop()
    {
        GameLoop.Failed -= Keep;
        AppDomain.CurrentDomain.UnhandledException -= OnUnhandledException;
    }

    void OnUnhandledException(object sender, UnhandledExceptionEventArgs e)
    {
        if (e.ExceptionObject is Exception exception) Keep(exception);
    }

    void Keep(Exception e)
    {
        var text = $"{e}";
        lock (m_Lock)
        {
            if (m_Known.Count == MostReports || !m_Known.Add(text)) return;
            var time = DateTime.Now.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
            if (new FileInfo(m_Path) is { Exists: true, Length: > MostKept }) return;
            Try(() => File.AppendAllText(m_Path, $"{time}|{m_Build}|{text[..Math.Min(text.Length, LongestReport)]}\n"));
        }
    }

    /// <summary>Only who is in the lobby can write to the developers.</summary>
    public void Send() => Try(() =>
    {
        if (!File.Exists(m_Path)) return;
        string text;
        lock (m_Lock) text = File.ReadAllText(m_Path);
        WebGameApiManager.Instance.UploadClientLog(answer =>
        {
            if (answer.res == 0) Forget(text);
        }, NetManager.Instance.ServerId, NetManager.Instance.AccUid, text);
    });

    /// <summary>Something may have been added meanwhile.</summary>
    void Forget(string sent)
    {
        lock (m_Lock)
        {
            Try(() =>
            {
                var text = File.ReadAllText(m_Path);
                if (text.Length > sent.Length) File.WriteAllText(m_Path, text[sent.Length..]);
                else File.Delete(m_Path);
            });
        }
    }

    static void Try(Action action)
    {
        try
        {
            action();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Not as an exception: that would be one more report.
            Logger.Warning("Crashes cannot be kept: " + e.Message);
        }
    }
}
