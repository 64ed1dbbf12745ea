using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class UpdateTests : IDisposable
{
    static readonly byte[] Sour = BundleFile.Write([new("word", nameof(TextAsset), "sour"u8.ToArray())]);

    readonly TestClient _client = new();
    readonly UpdateServer _server = new();

    public UpdateTests()
    {
        SettingsStore.Current.Set("ResVersion", 0);
        _client.AddBundle("shared", ("word", nameof(TextAsset), "sweet"));
        DlcManager.DropOldDownloads(baseVersion: 1);
    }

    public void Dispose()
    {
        _server.Dispose();
        _client.Dispose();
        if (Directory.Exists(AssetBundleManager.GetDlcPersistentDataPath())) Directory.Delete(AssetBundleManager.GetDlcPersistentDataPath(), recursive: true);
    }

    [Fact]
    public void A_newer_version_is_fetched_and_used()
    {
        _server.Offer(2, null, ("shared", Sour, ContentHash.Of(Sour)), ("deep/new", Sour, ContentHash.Of(Sour)));
        Update();

        Assert.Equal((2, true, "sour"), (DlcManager.curVersion, DlcManager.HasUpdated, Word("shared")));
        Assert.Equal("sour", Word("deep/new"));
        Update();
        Assert.Equal((false, 1), (DlcManager.HasUpdated, _server.Fetched["shared"]));

        // A newly installed program brings content that is newer than the downloads.
        DlcManager.DropOldDownloads(baseVersion: 3);
        Assert.Equal((3, "sweet"), (DlcManager.curVersion, Word("shared")));
    }

    /// <summary>Nobody has to count for it, and not even the first scene comes from them.</summary>
    [Fact]
    public void A_program_with_other_content_does_not_use_old_downloads()
    {
        _server.Offer(2, null, ("shared", Sour, ContentHash.Of(Sour)));
        Update();
        _client.AddBundle("new", ("word", nameof(TextAsset), "salty"));

        new Node("Start").Add<StartManager>();
        _client.StepUntil(() => _client.Game.curState == GameState.Update);
        Assert.Equal((0, "sweet", "salty"), (DlcManager.curVersion, Word("shared"), Word("new")));
        _client.TakeErrors(); // The scene of that state is not here.

        Update();
        Assert.Equal((2, "sour"), (DlcManager.curVersion, Word("shared")));
    }

    [Fact]
    public void A_program_without_content_keeps_its_downloads()
    {
        _server.Offer(2, null, ("shared", Sour, ContentHash.Of(Sour)));
        Update();
        File.Delete(Path.Combine(AppFolders.Content, PlatformName.Current));
        _client.Run(AssetBundleManager.Initialize());
        _client.TakeErrors();

        DlcManager.DropOldDownloads(baseVersion: 1);
        Assert.Equal((2, "sour"), (DlcManager.curVersion, Word("shared")));
    }

    [Fact]
    public void Damaged_downloads_are_fetched_again()
    {
        _server.Offer(2, null, ("shared", Sour, ContentHash.Of(Sour)));
        Update();
        File.WriteAllBytes(Path.Combine(AssetBundleManager.GetDlcPersistentDataPath(), "shared"), Sour[..^1]);

        DlcManager.DropOldDownloads(baseVersion: 1);
        Assert.Equal((1, "sweet"), (DlcManager.curVersion, Word("shared")));
        Update();
        Assert.Equal((2, "sour"), (DlcManager.curVersion, Word("shared")));
    }

    [Fact]
    public void A_version_that_changes_nothing_is_still_the_newest()
    {
        _server.Offer(2, null, ("shared", [], AssetBundleManager.AssetBundleManifestObject!.HashOf("shared")!.Value));
        Update();
        Assert.Equal((2, "sweet"), (DlcManager.curVersion, Word("shared")));
        Assert.False(_server.Fetched.ContainsKey("shared"));
    }

    [Theory]
    [InlineData("shared", 3)] // its bytes are not those that the manifest promises
    [InlineData("../outside", 0)]
    public void An_unsound_bundle_changes_nothing(string bundle, int tries)
    {
        _server.Offer(2, null, (bundle, Sour, ContentHash.Of(Sour) + (tries == 0 ? 0u : 1u)));
        Update();

        Assert.Equal((1, true, "sweet"), (DlcManager.curVersion, DlcManager.UpdateError, Word("shared")));
        Assert.Equal(tries, _server.Fetched.GetValueOrDefault("shared"));
        Assert.False(File.Exists(Path.Combine(AppFolders.Data, "outside")));
        Assert.Contains("更新失败", _client.TakeErrors());
    }

    [Fact]
    public void Another_client_is_asked_for_before_any_resources()
    {
        _server.Offer(2, "9.9.9", ("shared", Sour, ContentHash.Of(Sour)));
        Update();
        Assert.Equal((true, 1), (DlcManager.NeedReInstallApp, DlcManager.curVersion));
    }

    [Fact]
    public void Without_an_answer_the_game_goes_on_with_what_it_has()
    {
        Update();
        Assert.Equal((1, false), (DlcManager.curVersion, DlcManager.UpdateError));
    }

    [Theory]
    [InlineData("<html>")]
    [InlineData("""{ "clientVersion": "9.9.9", "latestAppUrls": null }""")]
    public void An_answer_that_makes_no_sense_asks_for_nothing(string answer)
    {
        _server.Answer(answer);
        Update();
        Assert.Equal((true, false), (DlcManager.UpdateError, DlcManager.NeedReInstallApp));
        Assert.Contains("更新版本配置错误！！！", _client.TakeErrors());
    }

    [Fact]
    public void A_broken_table_does_not_keep_the_others_away()
    {
        SettingsStore.Current.Set("Language", "Test");
        _client.AddBundle("config/ui/text/test", ("texts", nameof(TextDict), "{ \"textFiles\": null }"));
        _client.AddBundle("texts", ("texts", nameof(TextDatabase), "{}"));
        _client.Run(new UpdateData().Run());
        Assert.True(TextDatabase.loaded);
        Assert.Contains(nameof(TextDict.InitContent), _client.TakeErrors());
    }

    [Fact]
    public void Tables_in_use_are_not_mixed_with_a_newer_version()
    {
        _client.AddMessageBox();
        _client.Run(new UpdateData().Run());
        Assert.Equal(GameState.Login, _client.Game.curState);

        _server.Offer(2, null, ("shared", Sour, ContentHash.Of(Sour)));
        _client.Game.dlcUrl = _server.Url;
        _client.Run(new UpdateData().Run());
        Assert.Equal("NeedRestartApp", Assert.Single(TestClient.Boxes).Message1!.text);
        TestClient.Boxes.Single().Close();
        Assert.True(Application.WantsToQuit);
        _client.TakeErrors(); // There are no tables here, and no login.
    }

    void Update()
    {
        var update = CoroutineHandler.StartStaticCoroutine(DlcManager.UpdateRoutine(_server.Url))!;
        _client.StepUntil(() =>
        {
            if (DlcManager.NeedDownLoad) DlcManager.ReadyDownLoad = true;
            return update.IsDone;
        });
    }

    string? Word(string bundle)
    {
        var load = AssetBundleManager.LoadAssetAsync(bundle, "word", typeof(TextAsset));
        _client.StepUntil(() => load.IsDone);
        AssetBundleManager.UnloadAssetBundle(bundle);
        return load.GetAsset<TextAsset>()?.Text;
    }
}
