using System.Text;

namespace Skarn.Client;

/// <summary>
/// Web requests. Their outcome comes on the main thread: the answer's text, or what went wrong. Neither goes into the log, as both may hold
/// passwords and tokens.
/// </summary>
public static class WebManager
{
    const int LongestAnswer = 8 << 20;

    static readonly HttpClient Client = new(new SocketsHttpHandler
    {
        ConnectTimeout = TimeSpan.FromSeconds(10),
        // A password is for the server that was asked, not for one that it names.
        AllowAutoRedirect = false,
    })
    {
        Timeout = TimeSpan.FromSeconds(WebGameApiManager.Timeout),
        MaxResponseContentBufferSize = LongestAnswer,
    };

    public static void Get(Action<bool, string>? onResult, string url)
    {
        Logger.Debug("Http Get:" + url);
        Send(onResult, new(HttpMethod.Get, url));
    }

    /// <summary>Without a type of the content none is named. A header of its own may say something beside it.</summary>
    public static void Post(Action<bool, string>? onResult, string url, string content, string? contentType = null, (string Name, string Value)? beside = null)
    {
        Logger.Debug("Http Post:" + url);
        var body = new ByteArrayContent(Encoding.UTF8.GetBytes(content));
        if (contentType != null) body.Headers.ContentType = new(contentType);
        var request = new HttpRequestMessage(HttpMethod.Post, url) { Content = body };
        if (beside is var (name, value)) request.Headers.Add(name, value);
        Send(onResult, request);
    }

    static void Send(Action<bool, string>? onResult, HttpRequestMessage request)
    {
        // Elsewhere than here, for the first request of a run costs a picture or two.
        var sending = Task.Run(() => Send(request));
        CoroutineHandler.StartStaticCoroutine(Finish(sending, onResult));
    }

    static async Task<(int Code, string Text)> Send(HttpRequestMessage request)
    {
        using (request)
        {
            // Requests are rare. One that finds the last one's connection closed would fail, for it cannot be sent twice.
            request.Headers.ConnectionClose = true;
            using var answer = await Client.SendAsync(request);
            return ((int)answer.StatusCode, await answer.Content.ReadAsStringAsync());
        }
    }

    static Steps Finish(Task<(int Code, string Text)> sending, Action<bool, string>? onResult)
    {
        yield return Wait.Until(() => sending.IsCompleted);
        if (sending.IsCompletedSuccessfully && sending.Result.Code is >= 200 and < 300)
        {
            onResult?.Invoke(true, sending.Result.Text);
            yield break;
        }
        var code = sending.IsCompletedSuccessfully ? sending.Result.Code : 0;
        Logger.Error($"Http error {code} {sending.Exception?.InnerException?.Message}");
        onResult?.Invoke(false, $"{TextManager.GetText("NoServerAnswers")} responseCode:{code}");
    }
}
