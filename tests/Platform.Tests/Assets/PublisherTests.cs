/*
 * Checks how built bundles are offered to clients: a version number can be used only once, older
 * versions stay in place, and a version that names an update key must be signed with the matching
 * key. Publish writes a set of bundles with a single start scene and hands it to a Publisher.
 * Calls within one test add to the same offer folder, so their order matters.
 */
using System.Security.Cryptography;
using System.Text.Json;
using Skarn.Client;
using Skarn.ContentBuilder;

namespace Skarn.Platform.Tests;

public sealed class PublisherTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("skarn-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    string Offer => Path.Combine(_folder, "offer");

    /// <summary>
    /// The Publisher is not handed the version or the update key; they stand only in the
    /// GameManager of the start scene. The same bundle file serves each platform, but each gets a
    /// manifest under its own name.
    /// </summary>
    int Publish(int version, string updateKey = "", ECDsa? key = null)
    {
        var bundles = Path.Combine(_folder, "bundles");
        var file = BundleFile.Write([new("Start", nameof(Template), System.Text.Encoding.UTF8.GetBytes($"<Scene><Node><GameManager baseResVersion='{version}' updateKey='{updateKey}' /></Node></Scene>"))]);
        Directory.CreateDirectory(Path.Combine(bundles, "scenes"));
        File.WriteAllBytes(Path.Combine(bundles, "scenes", "start"), file);
        foreach (var platform in PlatformName.All) File.WriteAllBytes(Path.Combine(bundles, platform), new BundleManifest([new("scenes/start", ContentHash.Of(file), [])]).Write());
        return new Publisher(bundles, Offer, key).Publish(new() { ["default"] = "https://example.com/skarn" });
    }

    [Fact]
    public void A_version_is_published_once()
    {
        Assert.Equal(2, Publish(2));
        Assert.Throws<InvalidDataException>(() => Publish(2));
        Assert.Equal(3, Publish(3));
        foreach (var platform in PlatformName.All)
        {
            using var info = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(Offer, platform, "versionInfo.json")));
            Assert.Equal(3, info.RootElement.GetProperty("resVersion").GetInt32());
            // The hash is taken over the manifest file in the version's folder and written as
            // hexadecimal digits, filled up with zeros to 32.
            Assert.Equal($"{ContentHash.Of(File.ReadAllBytes(Path.Combine(Offer, platform, "3", platform))):x32}", info.RootElement.GetProperty("manifestHash").GetString());
            // Clients that are on their way to the former version still find it.
            Assert.True(File.Exists(Path.Combine(Offer, platform, "2", "scenes", "start")));
        }
    }

    [Fact]
    public void A_version_is_signed_with_the_key_that_its_program_knows()
    {
        var file = Path.Combine(_folder, "update.key");
        var updateKey = UpdateKey.Make(file);
        // A second Make must keep the key that the file already holds.
        Assert.Equal(updateKey, UpdateKey.Make(file));
        using var key = UpdateKey.Read(file);
        // Both refused calls must leave version 2 unpublished, or the third Publish(2) would throw
        // as well.
        Assert.Throws<InvalidDataException>(() => Publish(2, updateKey));
        Assert.Throws<InvalidDataException>(() => Publish(2, "another", key));
        Publish(2, updateKey, key);
        // The public half alone cannot sign, so Read must refuse it.
        File.WriteAllText(file, key.ExportSubjectPublicKeyInfoPem());
        Assert.Throws<InvalidDataException>(() => UpdateKey.Read(file));

        var info = File.ReadAllBytes(Path.Combine(Offer, PlatformName.Linux, "versionInfo.json"));
        var believed = TargetVersionInfo.Read(info, updateKey);
        Assert.Equal((2, "https://example.com/skarn"), (believed.resVersion, believed.latestAppUrls["default"]));
        // Programs without a key read the same.
        Assert.Equal((2, believed.manifestHash), (TargetVersionInfo.Read(info, "").resVersion, TargetVersionInfo.Read(info, "").manifestHash));
    }
}
