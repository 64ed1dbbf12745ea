/*
 * Checks how AssetBundleManager finds bundles, loads assets from them and lets them go. The
 * constructor lays down two bundles: deep/one depends on shared, and its group refers to a text
 * there as bundle:asset. A load moves on only while the test client steps the game, so the tests
 * start one, step until IsDone, and then look at the asset or ask GetLoadedAssetBundle what is
 * still held.
 */
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class AssetBundleTests : IDisposable
{
    readonly TestClient _client = new();

    public AssetBundleTests()
    {
        _client.AddBundle("shared", ("word", nameof(TextAsset), "sweet"));
        _client.AddBundle("deep/one", ["shared"], ("group", nameof(TextGroupAsset), """{ "words": ["shared:word"] }"""));
    }

    public void Dispose() => _client.Dispose();

    public sealed class TextGroupAsset : DataAsset
    {
        public TextAsset?[] words = [];
    }

    [Fact]
    public void An_asset_outlives_its_bundle_and_brings_what_it_refers_to()
    {
        var load = AssetBundleManager.LoadAssetAsync("deep/one", "group", typeof(TextGroupAsset));
        // Starting a load only queues it: nothing is there before the first step.
        Assert.False(load.IsDone);
        _client.StepUntil(() => load.IsDone);
        AssetBundleManager.UnloadAssetBundle("deep/one");

        // Releasing deep/one lets go of shared as well, yet the text that came from shared can
        // still be read through the group.
        Assert.Equal("sweet", load.GetAsset<TextGroupAsset>()!.words[0]!.Text);
        Assert.Null(AssetBundleManager.GetLoadedAssetBundle("deep/one", out _));
        Assert.Null(AssetBundleManager.GetLoadedAssetBundle("shared", out _));
    }

    [Fact]
    public void A_load_ends_though_others_release_what_it_waits_for()
    {
        Load("shared", "word");
        var load = AssetBundleManager.LoadAssetAsync("deep/one", "group", typeof(TextGroupAsset));
        // Two releases, one more than this test's own finished load took, so shared is gone while
        // the second load still waits.
        AssetBundleManager.UnloadAssetBundle("shared");
        AssetBundleManager.UnloadAssetBundle("shared");
        Assert.Null(AssetBundleManager.GetLoadedAssetBundle("shared", out _));

        _client.StepUntil(() => load.IsDone);
        Assert.Equal("sweet", load.GetAsset<TextGroupAsset>()!.words[0]!.Text);
    }

    [Fact]
    public void A_bundle_stays_until_everybody_has_released_it()
    {
        Load("shared", "word");
        Load("shared", "word");
        AssetBundleManager.UnloadAssetBundle("shared");
        Assert.NotNull(AssetBundleManager.GetLoadedAssetBundle("shared", out _));
        AssetBundleManager.UnloadAssetBundle("shared");
        Assert.Null(AssetBundleManager.GetLoadedAssetBundle("shared", out _));
    }

    [Theory]
    [InlineData("unknown")]
    [InlineData("")]
    [InlineData("../content/shared")] // lies there, but by another way
    [InlineData("broken")]
    public void A_load_without_a_bundle_ends_with_nothing(string bundle)
    {
        _client.AddBundle("broken");
        File.WriteAllText(Path.Combine(AppFolders.Content, "broken"), "no bundle");

        Assert.Null(Load(bundle, "word"));
        // Only the file that is there but holds no bundle is reported; the other names must end
        // without this message.
        Assert.Equal(bundle == "broken", _client.TakeErrors().Contains("broken: error:"));
    }

    [Fact]
    public void A_downloaded_bundle_goes_before_the_one_that_came_with_the_program()
    {
        // This folder is searched first, so "sour" wins over the "sweet" of the constructor. The
        // file is deleted afterwards, as it would win in later loads too.
        var path = Path.Combine(Directory.CreateDirectory(AssetBundleManager.GetDlcPersistentDataPath()).FullName, "shared");
        File.WriteAllBytes(path, BundleFile.Write([new("word", nameof(TextAsset), "sour"u8.ToArray())]));
        try
        {
            Assert.Equal("sour", Load("shared", "word")!.Text);
        }
        finally
        {
            File.Delete(path);
        }
    }

    /// <summary>
    /// Returns null when the load ended without an asset. A successful call holds the bundle once
    /// more, so two calls need two releases before it goes.
    /// </summary>
    TextAsset? Load(string bundle, string asset)
    {
        var load = AssetBundleManager.LoadAssetAsync(bundle, asset, typeof(TextAsset));
        _client.StepUntil(() => load.IsDone);
        return load.GetAsset<TextAsset>();
    }
}
