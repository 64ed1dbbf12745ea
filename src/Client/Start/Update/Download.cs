using System.Diagnostics;

namespace Skarn.Client;

/// <summary>Files from the update server. Whatever the line or the server does wrong comes as an <see cref="HttpRequestException"/>, also silence.</summary>
static class Download
{
    const int MaxTries = 3;

    /// <summary>Of a whole file: versions and manifests have far less.</summary>
    const int MostBytes = 8 << 20;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);
    static readonly TimeSpan LongestGet = TimeSpan.FromMinutes(2);
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);
    static readonly HttpClient Client = new() { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>For small files. A server that never stops sending gets an <see cref="InvalidDataException"/>.</summary>
    public static async Task<byte[]> Get(string url)
    {
        var file = new MemoryStream();
        var start = Stopwatch.GetTimestamp();
        await foreach (var part in Read(url))
        {
            if (file.Length + part.Length > MostBytes || Stopwatch.GetElapsedTime(start) > LongestGet) throw new InvalidDataException($"{url} does not end");
            file.Write(part.Span);
        }
        return file.ToArray();
    }

    public static async Task<long> GetSize(string url)
    {
        using var silence = new CancellationTokenSource(Patience);
        using var answer = await Ask(new(HttpMethod.Head, url), silence.Token);
        return answer.Content.Headers.ContentLength ?? throw new HttpRequestException("the answer has no length");
    }

    /// <summary>What follows in a file after its first bytes, as it comes. Each part is gone with the next.</summary>
    public static async IAsyncEnumerable<ReadOnlyMemory<byte>> Read(string url, long start = 0)
    {
        using var silence = new CancellationTokenSource(Patience);
        var question = new HttpRequestMessage(HttpMethod.Get, url);
        if (start > 0) question.Headers.Range = new(start, null);
        using var answer = await Ask(question, silence.Token);
        // A server that knows no parts begins at the beginning.
        var known = answer.StatusCode == System.Net.HttpStatusCode.PartialContent ? 0 : start;
        await using var body = await answer.Content.ReadAsStreamAsync(silence.Token);
        var part = new byte[64 << 10];
        while (await Next() is > 0 and var count)
        {
            // A slow line may take its time, as long as something comes.
            silence.CancelAfter(Patience);
            var skipped = (int)Math.Min(known, count);
            known -= skipped;
            yield return part.AsMemory(skipped, count - skipped);
        }

        async Task<int> Next()
        {
            try
            {
                return await body.ReadAsync(part, silence.Token);
            }
            catch (Exception e) when (e is IOException or OperationCanceledException)
            {
                throw new HttpRequestException("the line broke: " + e.Message, e);
            }
        }
    }

    static async Task<HttpResponseMessage> Ask(HttpRequestMessage question, CancellationToken silence)
    {
        try
        {
            return (await Client.SendAsync(question, HttpCompletionOption.ResponseHeadersRead, silence)).EnsureSuccessStatusCode();
        }
        catch (OperationCanceledException e)
        {
            throw new HttpRequestException("the server does not answer", e);
        }
    }

    /// <summary>
    /// Does something again that a broken line has ended, or that brought the wrong thing. A line that goes on bringing something is good: of the tries
    /// that brought nothing only those since then count.
    /// </summary>
    public static async Task<T> Insist<T>(Func<Task<T>> request, Func<long>? received = null)
    {
        for (var (vain, wrong) = (0, 0); ;)
        {
            var before = received?.Invoke();
            try
            {
                return await request();
            }
            catch (Exception e) when (e is HttpRequestException or InvalidDataException)
            {
                Logger.Warning($"下载失败 !!!! (错误信息: {e.Message})");
                if (received?.Invoke() > before)
                {
                    vain = 0;
                    continue;
                }
                if ((e is InvalidDataException ? ++wrong : ++vain) == MaxTries) throw;
            }
            await Task.Delay(Pause);
        }
    }
}
