/*
 * Checks how Utils turns texts of the server into shown ones and how it describes the device as
 * JSON.
 */
using System.Text.Json;

namespace Skarn.Client.Tests;

public sealed class ServerTextTests : IDisposable
{
    readonly TestClient _client = new();

    public void Dispose() => _client.Dispose();

    /// <summary>
    /// After "@" the text is split at the bars, so "gift|Ann|" yields Ann and an empty second
    /// value. With one value for two places the pattern stays unfilled, and without "@" nothing is
    /// split.
    /// </summary>
    [Theory]
    [InlineData("full", "The bag is full")]
    [InlineData("@full", "The bag is full")]
    [InlineData("@gift|Ann|", "Ann sends '' to you")]
    [InlineData("@gift|Ann", "{0} sends '{1}' to you")]      // too few
    [InlineData("gift|Ann|cake", "gift|Ann|cake")]
    [InlineData("@", "")]
    public void Texts_of_the_server_are_keys_with_values(string sent, string shown)
    {
        _client.LoadTexts("full=The bag is full\ngift={0} sends '{1}' to you");
        Assert.Equal(shown, Utils.TransferServerText(sent));
    }

    [Fact]
    public void The_device_describes_itself_completely()
    {
        using var info = JsonDocument.Parse(Utils.GetSysInfo());
        var members = info.RootElement.EnumerateObject().ToList();
        // Count, first and last name together notice members that are lost or added.
        Assert.Equal((54, "supportsRawShadowDepthSampling", "graphicsDeviceName"), (members.Count, members[0].Name, members[^1].Name));
        Assert.Equal(Utils.GetIdentifier(), info.RootElement.GetProperty("deviceUniqueIdentifier").GetString());
    }
}
