using System.Net;
using System.Net.Http.Headers;

namespace Skarn.Server.Tests;

/// <summary>Versions of the content that the server offers.</summary>
public sealed class ContentTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("skarn-").FullName;
    readonly TestGame _game;
    readonly HttpClient _client = new();

    public ContentTests()
    {
        Publish(2);
        File.WriteAllText(Path.Combine(_folder, "secret"), "secret");
        _game = new(content: Path.Combine(_folder, "offer"));
    }

    public void Dispose()
    {
        _client.Dispose();
        _game.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    void Publish(int version)
    {
        var platform = Directory.CreateDirectory(Path.Combine(_folder, "offer", "Linux")).FullName;
        File.WriteAllText(Path.Combine(platform, "versionInfo.json"), $$"""{ "clientVersion": "1.0.0", "resVersion": {{version}} }""");
        File.WriteAllText(Path.Combine(platform, "sweets"), "0123456789");
        File.WriteAllText(Path.Combine(platform, ".sour"), "half");
    }

    [Theory]
    [InlineData("Linux/sweets", null, 200, "0123456789")]
    [InlineData("Linux/sweets", 7, 206, "789")]
    [InlineData("Linux/sweets", 10, 416, "")]
    [InlineData("Linux/bitter", null, 404, "")]
    [InlineData("Linux", null, 404, "")]
    [InlineData("Linux/.sour", null, 404, "")]
    [InlineData("%2e%2e/secret", null, 404, "")]
    [InlineData("..%2Fsecret", null, 404, "")]
    [InlineData("Linux%5C..%5C..%5Csecret", null, 404, "")]
    [InlineData("/etc/passwd", null, 404, "")]
    public async Task Files_are_given_out_also_from_a_byte_on_but_none_beside_them(string name, int? start, int status, string text)
    {
        var question = new HttpRequestMessage(HttpMethod.Get, new Uri($"http://127.0.0.1:{_game.Server.WebPort}/content/{name}", new UriCreationOptions { DangerousDisablePathAndQueryCanonicalization = true }));
        if (start != null) question.Headers.Range = new RangeHeaderValue(start, null);
        using var answer = await _client.SendAsync(question);
        Assert.Equal(((HttpStatusCode)status, text), (answer.StatusCode, await answer.Content.ReadAsStringAsync()));
    }

    [Fact]
    public void Players_hear_once_of_content_that_is_newer_than_theirs()
    {
        var (late, ready) = (_game.Enter("ann"), _game.Connect("bob", resVersion: 8));
        _game.Until(() => ready.Me != null);
        _game.Advance(20_000);
        Publish(8);
        _game.Advance(20_000);
        _game.Until(() => late.Heard.Exists(IsNotice));
        _game.Advance(20_000);
        // Who did not get it may go on without it.
        var again = _game.Enter("ann");
        // His game had asked for content before there was any, and then waited at the login.
        var waiting = _game.Enter("carl");
        _game.Advance(20_000);
        again.Custom(ClientCustom.queryRenameInfo);
        _game.Until(() => again.Heard.Exists(static heard => heard.StartsWith("onQueryRenameInfo", StringComparison.Ordinal)) && waiting.Heard.Exists(IsNotice));
        Assert.Equal((1, 0, 0), (late.Heard.Count(IsNotice), ready.Heard.Count(IsNotice), again.Heard.Count(IsNotice)));

        static bool IsNotice(string heard) => heard.StartsWith("resVersionError", StringComparison.Ordinal);
    }
}
