namespace Skarn.Client;

/// <summary>Files from the update server. Failures come as exceptions, also that of a server that falls silent.</summary>
static class Download
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);
    static readonly HttpClient Client = new() { Timeout = Patience };

    public static async Task<byte[]> Get(string url)
    {
        using var silence = new CancellationTokenSource(Patience);
        using var answer = await Client.GetAsync(url, HttpCompletionOption.ResponseHeadersRead, silence.Token);
        answer.EnsureSuccessStatusCode();
        await using var body = await answer.Content.ReadAsStreamAsync(silence.Token);
        var file = new MemoryStream();
        var part = new byte[64 << 10];
        while (await body.ReadAsync(part, silence.Token) is > 0 and var count)
        {
            file.Write(part, 0, count);
            // A slow line may take its time, as long as something comes.
            silence.CancelAfter(Patience);
        }
        return file.ToArray();
    }

    public static async Task<long> GetSize(string url)
    {
        using var answer = await Client.SendAsync(new(HttpMethod.Head, url));
        answer.EnsureSuccessStatusCode();
        return answer.Content.Headers.ContentLength ?? throw new HttpRequestException("the answer has no length");
    }
}
