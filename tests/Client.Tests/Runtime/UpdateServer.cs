/*
 * A small web server on this machine that plays the part of the update server, with its good and
 * bad days. Offer lays out one version as paths and bytes, and further methods alter, remove, cut
 * or break single files. Serve runs from the constructor until Dispose closes the listener and
 * answers one request after another from that table. Tests change the table between requests and
 * read in Fetched how often a file was sent.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Skarn.Platform;

namespace Skarn.Client.Tests;

/// <summary>A web server with one version of the resources.</summary>
sealed class UpdateServer : IDisposable
{
    readonly HttpListener _listener = new();
    readonly Dictionary<string, byte[]> _files = [];
    /// <summary>
    /// For each path, the byte counts after which the coming fetches break off. Each fetch uses up
    /// one, and then the file arrives whole.
    /// </summary>
    readonly Dictionary<string, Queue<int>> _breaks = [];
    string? _endless;

    public UpdateServer()
    {
        // Port 0 lets the system pick a free port. HttpListener needs a fixed number, so the port
        // is read here and let go before the listener takes it.
        using (var free = new TcpListener(IPAddress.Loopback, 0))
        {
            free.Start();
            Url = $"http://127.0.0.1:{((IPEndPoint)free.LocalEndpoint).Port}";
        }
        _listener.Prefixes.Add(Url + "/");
        _listener.Start();
        _ = Serve();
    }

    public string Url { get; }

    /// <summary>How many times a file was fetched.</summary>
    public Dictionary<string, int> Fetched { get; } = [];

    /// <summary>
    /// The hash is given apart from the file, so that a test can promise something other than what
    /// it sends. Files of an earlier version stay, and only versionInfo.json is replaced.
    /// </summary>
    public void Offer(int version, string? clientVersion = null, params (string Bundle, byte[] File, UInt128 Hash)[] bundles)
    {
        var start = $"/{PlatformName.Current}/";
        // Version 2 with a bundle "shared" gives three paths below the platform's folder:
        // versionInfo.json, the manifest at 2/ under the platform's name, and 2/shared.
        _files[start + "versionInfo.json"] = Encoding.UTF8.GetBytes($$"""{ "clientVersion": "{{clientVersion ?? Application.Version}}", "resVersion": {{version}} }""");
        _files[$"{start}{version}/{PlatformName.Current}"] = new BundleManifest(bundles.Select(static bundle => new BundleManifest.Entry(bundle.Bundle, bundle.Hash, []))).Write();
        foreach (var (bundle, file, _) in bundles) _files[$"{start}{version}/{bundle}"] = file;
    }

    /// <summary>
    /// Hashes what the server holds now, so the file has to be offered first. The form is 32
    /// hexadecimal digits, with leading zeros.
    /// </summary>
    public string HashOf(string file) => $"{ContentHash.Of(_files[$"/{PlatformName.Current}/{file}"]):x32}";

    public void Answer(string versionInfo) => _files[$"/{PlatformName.Current}/versionInfo.json"] = Encoding.UTF8.GetBytes(versionInfo);

    /// <summary>Sends the file, and then whatever comes to its mind, until nobody listens any more.</summary>
    public void NeverEnd(string file) => _endless = $"/{PlatformName.Current}/{file}";

    /// <summary>After how many bytes the line breaks, the next times that a file is fetched.</summary>
    public void Break(string file, params int[] sent) => _breaks[$"/{PlatformName.Current}/{file}"] = new(sent);

    public void Remove(string file) => _files.Remove($"/{PlatformName.Current}/{file}");

    /// <summary>
    /// Takes off the last nine bytes, so the file must have at least that many.
    /// </summary>
    public void Cut(string file) => _files[$"/{PlatformName.Current}/{file}"] = _files[$"/{PlatformName.Current}/{file}"][..^9];

    async Task Serve()
    {
        while (_listener.IsListening)
        {
            HttpListenerContext request;
            try
            {
                request = await _listener.GetContextAsync();
            }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException)
            {
                // Closing the listener makes the waiting call fail, which is the ordinary way out
                // of this loop.
                return;
            }
            var path = request.Request.Url!.AbsolutePath;
            // Disposed at the end of each turn, also after continue, and that is what completes
            // the answer to the client.
            using var answer = request.Response;
            if (!_files.TryGetValue(path, out var file))
            {
                answer.StatusCode = 404;
                continue;
            }
            // A HEAD request gets the true length even for the endless file. Only the fetch itself
            // does not end.
            if (path == _endless && request.Request.HttpMethod != "HEAD")
            {
                await SendForEver(answer, file);
                continue;
            }
            answer.ContentLength64 = file.Length;
            if (request.Request.HttpMethod == "HEAD") continue;
            var name = path[(path.LastIndexOf('/') + 1)..];
            // Counts by the last part of the path, so "deep/new" counts as "new". Broken fetches
            // count, but unknown files, HEAD requests and endless answers do not get this far.
            Fetched[name] = Fetched.GetValueOrDefault(name) + 1;
            if (_breaks.TryGetValue(path, out var breaks) && breaks.TryDequeue(out var sent))
            {
                answer.OutputStream.Write(file, 0, sent);
                // The full length was announced, so the client can tell that the line broke. The
                // count must not exceed the file's length, or the write fails.
                answer.Abort();
                continue;
            }
            answer.OutputStream.Write(file);
        }
    }

    static async Task SendForEver(HttpListenerResponse answer, byte[] file)
    {
        // Sent in chunks, without a length that would tell the client where to stop.
        answer.SendChunked = true;
        try
        {
            // The true file comes first and then blocks of 1 MiB of zeros. Only a failed write
            // ends the loop, when the client has gone.
            for (var part = file; ; part = new byte[1 << 20]) await answer.OutputStream.WriteAsync(part);
        }
        catch (HttpListenerException)
        {
            // He has had enough.
        }
    }

    public void Dispose() => _listener.Close();
}
