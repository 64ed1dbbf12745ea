using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Skarn.Client.Tests;

/// <summary>A web API whose answers are the test's. It notes what is asked.</summary>
sealed class TestWebApi : IDisposable
{
    public const string VerifyKey = "0123456789abcdef0123456789abcdef";

    readonly HttpListener _listener = new();

    public TestWebApi(TestClient client)
    {
        Common.SetKeys("0123456789abcdef", "fedcba9876543210", VerifyKey);
        using (var free = new TcpListener(IPAddress.Loopback, 0))
        {
            free.Start();
            client.Game.gameApiUrl = $"http://127.0.0.1:{((IPEndPoint)free.LocalEndpoint).Port}/api";
        }
        _listener.Prefixes.Add(client.Game.gameApiUrl + "/");
        _listener.Start();
        _ = Serve();
    }

    /// <summary>By operation; one without an answer is refused.</summary>
    public readonly Dictionary<string, string> Answers = [];

    /// <summary>Each question makes a new list: the test reads while others arrive.</summary>
    public (string Operation, string? Type, string Body)[] Asked { get; private set; } = [];

    /// <summary>What the last question said of the device beside its values.</summary>
    public string? Device { get; private set; }

    public string Operations => string.Join(' ', Asked.Select(static asked => asked.Operation));

    async Task Serve()
    {
        while (true)
        {
            HttpListenerContext context;
            try
            {
                context = await _listener.GetContextAsync();
            }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
            using var answer = context.Response;
            var operation = context.Request.Url!.Segments[^1];
            using var body = new StreamReader(context.Request.InputStream);
            var text = await body.ReadToEndAsync();
            Device = context.Request.Headers["X-Device"];
            Asked = [.. Asked, (operation, context.Request.ContentType, text)];
            answer.OutputStream.Write(Encoding.UTF8.GetBytes(Answers.GetValueOrDefault(operation, """{ "res": 11, "msg": "no" }""")));
        }
    }

    public void Dispose() => _listener.Close();
}
