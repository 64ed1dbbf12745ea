namespace Skarn.Client;

/// <summary>Brings files from the web, one after the other, on a thread that is there only while there is something to bring.</summary>
public sealed class INetDownloader
{
    /// <summary>More than any file has that somebody may ask for.</summary>
    const int MostBytes = 64 << 20;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);
    static readonly HttpClient Client = new() { Timeout = Patience };

    public static readonly INetDownloader Instance = new();

    /// <summary>Also the lock of its contents.</summary>
    readonly Queue<DownloadItem> mDownloadQueue = [];
    Thread? mDownloadThread;

    sealed class DownloadItem(string url, string localPath)
    {
        public readonly string url = url;
        public readonly string localPath = localPath;
        public readonly AutoResetEvent downloadEvent = new(false);
        public bool result;
        public string message = "";
    }

    /// <summary>A routine that ends with the outcome and, if it went wrong, the reason.</summary>
    public Steps Download(Action<bool, string> resultAction, string url, string localPath)
    {
        var item = new DownloadItem(url, localPath);
        lock (mDownloadQueue)
        {
            mDownloadQueue.Enqueue(item);
            if (mDownloadThread == null)
            {
                mDownloadThread = new(DownloadAll) { IsBackground = true, Name = "Download" };
                mDownloadThread.Start();
            }
        }
        yield return new UtilFunc.WaitForEvent(item.downloadEvent, 0);
        resultAction(item.result, item.message);
    }

    void DownloadAll()
    {
        while (true)
        {
            DownloadItem? item;
            lock (mDownloadQueue)
            {
                if (!mDownloadQueue.TryDequeue(out item))
                {
                    mDownloadThread = null;
                    return;
                }
            }
            item.result = DirectDownload(item.url, item.localPath, out item.message);
            item.downloadEvent.Set();
        }
    }

    /// <summary>Waits until the file is there. Others may name the address: only the web is asked, and for no more than fits.</summary>
    public bool DirectDownload(string url, string localPath, out string message)
    {
        try
        {
            if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https")) throw new HttpRequestException("This is no address of the web");
            Copy(address, localPath).GetAwaiter().GetResult();
            message = "succeed";
            return true;
        }
        catch (Exception e)
        {
            message = e.Message;
            return false;
        }
    }

    static async Task Copy(Uri address, string localPath)
    {
        await using var file = File.Create(localPath);
        using var silence = new CancellationTokenSource(Patience);
        using var answer = await Client.GetAsync(address, HttpCompletionOption.ResponseHeadersRead, silence.Token);
        answer.EnsureSuccessStatusCode();
        await using var body = await answer.Content.ReadAsStreamAsync(silence.Token);
        var part = new byte[64 << 10];
        while (await body.ReadAsync(part, silence.Token) is > 0 and var count)
        {
            if (file.Length + count > MostBytes) throw new IOException("The file is too long");
            file.Write(part, 0, count);
            // A slow line may take its time, as long as something comes.
            silence.CancelAfter(Patience);
        }
    }
}
