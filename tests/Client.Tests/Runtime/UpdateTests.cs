/*
 * Tests of the update of resources, from asking the server to the installed files that the game
 * then reads. The program's own content has a bundle "shared" with the word "sweet", and the
 * server offers bundles with the word "sour", so Word shows which of the two is in use. The
 * constructor sets the version to 1; most tests then offer version 2, run Update and compare
 * version, error key and word. Dispose removes the download folder and its neighbours, since what
 * stays on the disk would change the next test.
 */
using System.Security.Cryptography;
using System.Text.Json;
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class UpdateTests : IDisposable
{
    /// <summary>
    /// One bundle serves for all names, since tests tell them apart by path and not by content.
    /// </summary>
    static readonly byte[] Sour = BundleFile.Write([new("word", nameof(TextAsset), "sour"u8.ToArray())]);

    readonly TestClient _client = new();
    readonly UpdateServer _server = new();

    public UpdateTests()
    {
        // The stored version outlives a test, so it is cleared before DropOldDownloads below
        // settles on version 1.
        SettingsStore.Current.Set("ResVersion", 0);
        _client.AddBundle("shared", ("word", nameof(TextAsset), "sweet"));
        DlcManager.DropOldDownloads(baseVersion: 1);
    }

    public void Dispose()
    {
        _server.Dispose();
        _client.Dispose();
        var folder = AssetBundleManager.GetDlcPersistentDataPath();
        // The neighbours are used on the way: ".new" while files arrive, ".next" and ".old" while
        // the folders change places.
        foreach (var used in (string[])[folder, folder + ".new", folder + ".next", folder + ".old"])
            if (Directory.Exists(used)) Directory.Delete(used, recursive: true);
    }

    [Fact]
    public void A_newer_version_is_fetched_and_used()
    {
        // One bundle replaces a bundle of the program and the other is wholly new, in a folder of
        // its own.
        _server.Offer(2, null, ("shared", Sour, ContentHash.Of(Sour)), ("deep/new", Sour, ContentHash.Of(Sour)));
        Update();

        Assert.Equal((2, true, "sour"), (DlcManager.curVersion, DlcManager.HasUpdated, Word("shared")));
        Assert.Equal("sour", Word("deep/new"));
        Update();
        // The second run finds version 2 already here, so it reports no update and "shared" has
        // still been fetched only once.
        Assert.Equal((false, 1), (DlcManager.HasUpdated, _server.Fetched["shared"]));

        // A newly installed program brings content that is newer than the downloads.
        DlcManager.DropOldDownloads(baseVersion: 3);
        // Base version 3 is above the downloaded 2, so the downloads go and the program's own
        // bundle is read again.
        Assert.Equal((3, "sweet"), (DlcManager.curVersion, Word("shared")));
    }

    /// <summary>Nobody has to count for it, and not even the first scene comes from them.</summary>
    [Fact]
    public void A_program_with_other_content_does_not_use_old_downloads()
    {
        _server.Offer(2, null, ("shared", Sour, ContentHash.Of(Sour)));
        Update();
        // The program's content changes while its version number does not. That alone must be
        // enough to set the downloads aside.
        _client.AddBundle("new", ("word", nameof(TextAsset), "salty"));

        new Node("Start").Add<StartManager>();
        _client.StepUntil(() => _client.Game.curState == GameState.Update);
        // "salty" shows that the program's new bundle is in use, and "sweet" that the old download
        // no longer covers "shared".
        Assert.Equal((0, "sweet", "salty"), (DlcManager.curVersion, Word("shared"), Word("new")));
        _client.TakeErrors(); // The scene of that state is not here.

        Update();
        // The setting aside is not for good: the same version can be fetched again.
        Assert.Equal((2, "sour"), (DlcManager.curVersion, Word("shared")));
    }

    [Fact]
    public void A_program_without_content_keeps_its_downloads()
    {
        _server.Offer(2, null, ("shared", Sour, ContentHash.Of(Sour)));
        Update();
        // Without its manifest the program has no content to compare with. That must not be taken
        // for changed content, or the downloads would be lost.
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
        // One byte short, as after a write that was cut off.
        File.WriteAllBytes(Path.Combine(AssetBundleManager.GetDlcPersistentDataPath(), "shared"), Sour[..^1]);

        DlcManager.DropOldDownloads(baseVersion: 1);
        // The check at the start notices the damage and goes back to version 1, which lets the
        // next update fetch version 2 again.
        Assert.Equal((1, "sweet"), (DlcManager.curVersion, Word("shared")));
        Update();
        Assert.Equal((2, "sour"), (DlcManager.curVersion, Word("shared")));
    }

    [Fact]
    public void A_version_that_changes_nothing_is_still_the_newest()
    {
        // The promised hash is that of the program's own bundle, so there is nothing to fetch. The
        // empty file would be found out if it were fetched after all.
        _server.Offer(2, null, ("shared", [], AssetBundleManager.AssetBundleManifestObject!.HashOf("shared")!.Value));
        Update();
        Assert.Equal((2, "sweet"), (DlcManager.curVersion, Word("shared")));
        Assert.False(_server.Fetched.ContainsKey("shared"));
    }

    [Theory]
    [InlineData("shared", 3, "NewContentAltered")] // its bytes are not those that the manifest promises
    [InlineData("../outside", 0, "NewContentAltered")]
    [InlineData("deep/..", 0, "NewContentAltered")]
    [InlineData("missing", 0, "NewContentFailed")]
    [InlineData("catalogue", 0, "NewContentAltered")]
    [InlineData("disk", 0, "NewContentNoRoom")]
    [InlineData("place", 0, "NewContentNoRoom")]
    public void A_broken_update_is_told_and_changes_nothing(string fault, int tries, string reason)
    {
        // The first three faults lie in the bundle's name or bytes, so the bundle bears that name.
        // The rest use "new", which the program does not have.
        var bundle = fault is "shared" or "../outside" or "deep/.." ? fault : "new";
        // Only "shared" gets a hash that is off by one. The others have the right one, so that
        // nothing but the fault they name can make them fail.
        _server.Offer(2, null, (bundle, Sour, ContentHash.Of(Sour) + (tries == 0 ? 0u : 1u)));
        if (fault == "missing") _server.Remove("2/new");
        if (fault == "catalogue") _server.Cut("2/" + PlatformName.Current);
        // A file in the folder's place: as with a full disk, nothing can be written.
        var folder = AssetBundleManager.GetDlcPersistentDataPath() + ".new";
        if (fault == "disk") File.WriteAllText(folder, "");
        // The same, when all has arrived and only has to take its place.
        var place = AssetBundleManager.GetDlcPersistentDataPath();
        if (fault == "place") File.WriteAllText(place, "");
        Update();
        // The file in the way must go before the checks, so that Word reads from folders as they
        // are in use.
        if (fault == "disk") File.Delete(folder);
        if (fault == "place") File.Delete(place);

        Assert.Equal((1, reason, "sweet"), (DlcManager.curVersion, DlcManager.ErrorKey, Word("shared")));
        // A wrong bundle is fetched three times before it is given up. For the other faults
        // "shared" is not even on offer, and the count is 0.
        Assert.Equal(tries, _server.Fetched.GetValueOrDefault("shared"));
        // This is where the bundle "../outside" would have landed, beside the download folder.
        Assert.False(File.Exists(Path.Combine(AppFolders.Data, "outside")));
        Assert.NotEmpty(_client.TakeErrors());
    }

    /// <summary>Each second try brings only what is here already. On a bad line a large bundle meets many such.</summary>
    [Fact]
    public void A_line_that_goes_on_bringing_something_is_good_enough()
    {
        _server.Offer(2, null, ("shared", Sour, ContentHash.Of(Sour)));
        // The server starts each fetch from the first byte. The second break at 10 thus brings
        // nothing new, while the break at 20 brings ten bytes more. Six breaks and one whole fetch
        // make seven. The file must have at least 30 bytes.
        _server.Break("2/shared", 10, 10, 20, 20, 30, 30);
        Update();
        Assert.Equal((2, "", 7), (DlcManager.curVersion, DlcManager.ErrorKey, _server.Fetched["shared"]));
        _client.TakeErrors();
    }

    /// <summary>Its breaks do not make the wrong bundle a good one: the player pays for each byte.</summary>
    [Fact]
    public void An_altered_bundle_is_given_up_on_any_line()
    {
        _server.Offer(2, null, ("shared", Sour, ContentHash.Of(Sour) + 1u));
        // Fetches two, four and six bring all the bytes, and each time the hash is wrong. The
        // third of these ends it, so the breaks in between did not start the count anew and the
        // last entry is not used.
        _server.Break("2/shared", 10, Sour.Length, 10, Sour.Length, 10, Sour.Length, 10);
        Update();
        Assert.Equal((1, "NewContentAltered", 6), (DlcManager.curVersion, DlcManager.ErrorKey, _server.Fetched["shared"]));
        _client.TakeErrors();
    }

    /// <summary>
    /// What the endless file is decides the outcome: an endless version info counts as no answer,
    /// an endless manifest as an altered one, and an endless bundle is good once its promised bytes
    /// are here.
    /// </summary>
    [Theory]
    [InlineData("versionInfo.json", 1, "")]     // as without a server
    [InlineData("2/", 1, "NewContentAltered")]
    [InlineData("2/shared", 2, "")]             // what was promised is there, and the rest is nobody's business
    public void A_server_that_never_stops_sending_is_left(string file, int version, string reason)
    {
        _server.Offer(2, null, ("shared", Sour, ContentHash.Of(Sour)));
        // The manifest is named after the platform, so its path is completed here.
        _server.NeverEnd(file == "2/" ? file + PlatformName.Current : file);
        Update();
        Assert.Equal((version, reason), (DlcManager.curVersion, DlcManager.ErrorKey));
        if (reason != "") _client.TakeErrors();
    }

    [Theory]
    [InlineData("", 2, "")]
    [InlineData("a digit", 1, "NewContentForged")]
    [InlineData("no signature", 1, "NewContentForged")]
    [InlineData("another key", 1, "NewContentForged")]
    [InlineData("an old one", 1, "")]            // It would send the player back to a former program.
    public void With_a_key_only_its_owner_is_believed(string fault, int version, string reason)
    {
        _server.Offer(2, null, ("shared", Sour, ContentHash.Of(Sour)));
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        using var other = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        // The signature covers the manifest's hash, and through the hashes in the manifest it
        // covers each bundle. The hash must be taken after Offer has written the manifest.
        var info = new TargetVersionInfo { resVersion = 2, manifestHash = _server.HashOf("2/" + PlatformName.Current) };
        // Properly signed, but with lower versions. It is no forgery and gives no error, yet it
        // must not lead backwards.
        if (fault == "an old one") info = info with { resVersion = 0, clientVersion = "0.1" };
        var signed = info.Sign(fault == "another key" ? other : key);
        // Changes the signed text and leaves the signature as it was, so the two no longer belong
        // together.
        if (fault == "a digit") signed = signed with { signed = signed.signed!.Replace("\"resVersion\":2", "\"resVersion\":3") };
        // The values beside it are for clients without a key.
        _server.Answer(JsonSerializer.Serialize(fault == "no signature" ? info : signed with { clientVersion = "9.9.9", resVersion = 9 }));
        Update(Convert.ToBase64String(key.ExportSubjectPublicKeyInfo()));
        // Had the unsigned values been believed, version 9.9.9 would ask for another program. The
        // last value shows that it does not.
        Assert.Equal((version, reason, false), (DlcManager.curVersion, DlcManager.ErrorKey, DlcManager.NeedReInstallApp));
        if (reason != "") _client.TakeErrors();
    }

    [Fact]
    public void A_flipped_byte_in_the_catalogue_is_noticed()
    {
        _server.Offer(2, null, ("shared", Sour, ContentHash.Of(Sour)));
        // The hash in the version info is checked without a key, too. This one does not belong to
        // the manifest on offer.
        _server.Answer($$"""{ "clientVersion": "{{Application.Version}}", "resVersion": 2, "manifestHash": "0123456789abcdef0123456789abcdef" }""");
        Update();
        Assert.Equal((1, "NewContentAltered"), (DlcManager.curVersion, DlcManager.ErrorKey));
        _client.TakeErrors();
    }

    /// <summary>Otherwise files of the former version would play with those of the program.</summary>
    [Fact]
    public void A_program_that_ended_during_an_installation_has_its_former_content()
    {
        _server.Offer(2, null, ("shared", Sour, ContentHash.Of(Sour)));
        Update();
        var folder = AssetBundleManager.GetDlcPersistentDataPath();
        // The moment in the middle of an exchange: the former downloads have been moved aside, and
        // the new folder has not yet taken their place.
        Directory.Move(folder, folder + ".old");
        Directory.CreateDirectory(folder + ".next");

        new Node("Start").Add<StartManager>();
        // Set before the first step, so that the start sees the base version that the downloads
        // were made for.
        _client.Game.baseResVersion = 1;
        _client.StepUntil(() => _client.Game.curState == GameState.Update);
        // The former folder is put back, so version 2 is whole again. The half-made one is dropped
        // together with the ".old" name.
        Assert.Equal((2, "sour"), (DlcManager.curVersion, Word("shared")));
        Assert.False(Directory.Exists(folder + ".old") || Directory.Exists(folder + ".next"));
        _client.TakeErrors(); // The scene of that state is not here.
    }

    [Fact]
    public void A_program_that_ended_while_it_removed_downloads_removes_the_rest()
    {
        var folder = Directory.CreateDirectory(AssetBundleManager.GetDlcPersistentDataPath()).FullName;
        // A bundle without a manifest, as it stays behind when a removal is cut short. It must not
        // cover the program's own bundle.
        File.WriteAllBytes(Path.Combine(folder, "shared"), Sour);
        DlcManager.DropOldDownloads(baseVersion: 1);
        Assert.Equal("sweet", Word("shared"));
    }

    /// <summary>The part of a former download that still holds has to come along.</summary>
    [Fact]
    public void A_version_keeps_what_an_earlier_one_has_brought()
    {
        var hash = ContentHash.Of(Sour);
        _server.Offer(2, null, ("shared", Sour, hash));
        Update();
        // "shared" has the same hash in version 3, so it is taken over from the former download.
        // Fetched stays at 1 for it, and only "new" is sent.
        _server.Offer(3, null, ("shared", Sour, hash), ("new", Sour, hash));
        Update();
        Assert.Equal((3, "sour", "sour", 1), (DlcManager.curVersion, Word("shared"), Word("new"), _server.Fetched["shared"]));
    }

    [Fact]
    public void A_folder_may_become_a_bundle_and_a_bundle_a_folder()
    {
        var hash = ContentHash.Of(Sour);
        _server.Offer(2, null, ("one/deep", Sour, hash), ("two", Sour, hash));
        Update();
        // Each name changes its kind: "one" was a folder and is now a file, and "two" the other
        // way round. Files written over the former folder would clash here.
        _server.Offer(3, null, ("one", Sour, hash), ("two/deep", Sour, hash));
        Update();
        Assert.Equal((3, "sour", "sour"), (DlcManager.curVersion, Word("one"), Word("two/deep")));
    }

    /// <summary>What the start-up had open comes anew, too.</summary>
    [Fact]
    public void Nothing_of_the_former_version_is_used_after_an_update()
    {
        // Loads the bundle and leaves it open, so that a stale copy is in memory when the update
        // arrives.
        var open = AssetBundleManager.LoadAssetAsync("shared", "word", typeof(TextAsset));
        _client.StepUntil(() => open.IsDone);
        _server.Offer(2, null, ("shared", Sour, ContentHash.Of(Sour)));
        Update();
        Assert.Equal("sour", Word("shared"));
    }

    [Fact]
    public void After_a_failure_the_player_tries_again_or_plays_on()
    {
        _client.AddBuilt("windows/updatewindow");
        _client.Game.dlcUrl = _server.Url;
        _server.Offer(2, null, ("new", Sour, ContentHash.Of(Sour)));
        _server.Remove("2/new");
        var start = CoroutineHandler.StartStaticCoroutine(new UpdateData().Run())!;
        Press(static window => window.failed, static window => window.again);
        // Waits until the progress is shown again. Without this, the next wait for "failed" could
        // be met by the failure that is still on the screen.
        Press(static window => window.progress, null);
        // Who tries again hears of it, too, when there is no server at all.
        Press(static window => window.failed, static window => window.again, _server.Dispose);
        // The server is closed once the failure is shown and before the tap, so the new try finds
        // nobody. At a first start that would pass in silence, but after a failure the player is
        // told.
        Press(static window => window.progress, null);
        Press(static window => window.failed, static window => window.goOn);
        _client.StepUntil(() => start.IsDone);
        // Playing on leads to the login with the version that was there before.
        Assert.Equal((GameState.Login, 1), (_client.Game.curState, DlcManager.curVersion));
        _client.TakeErrors();

        // Waits until a part of the window can be seen, runs the given action, then taps the
        // button if there is one. The window is looked up at each step, because it may not exist
        // yet.
        void Press(Func<UpdateWindow, Node> part, Func<UpdateWindow, Button>? button, Action? before = null)
        {
            _client.StepUntil(() => WindowDatabase.GetWindow<UpdateWindow>() is { } window && part(window).ActiveInTree);
            before?.Invoke();
            if (button != null) _client.Tap(button(WindowDatabase.GetWindow<UpdateWindow>()!).Node);
        }
    }

    [Fact]
    public void Another_client_is_asked_for_before_any_resources()
    {
        _server.Offer(2, "9.9.9", ("shared", Sour, ContentHash.Of(Sour)));
        Update();
        // The server has version 2 as well, but the version stays at 1: resources for another
        // program are not fetched.
        Assert.Equal((true, 1), (DlcManager.NeedReInstallApp, DlcManager.curVersion));
    }

    [Fact]
    public void Without_an_answer_the_game_goes_on_with_what_it_has()
    {
        // Nothing was offered, so the server answers 404 to each request. That is not an error for
        // the player.
        Update();
        Assert.Equal((1, false), (DlcManager.curVersion, DlcManager.UpdateError));
    }

    [Theory]
    [InlineData("<html>")]
    [InlineData("""{ "clientVersion": "9.9.9", "latestAppUrls": null }""")]
    public void An_answer_that_makes_no_sense_asks_for_nothing(string answer)
    {
        // The second answer does ask for a newer client but gives null for the addresses. It
        // counts as wrongly set up, and the player is not sent away to install anything.
        _server.Answer(answer);
        Update();
        Assert.Equal((true, false), (DlcManager.UpdateError, DlcManager.NeedReInstallApp));
        Assert.Contains("更新版本配置错误！！！", _client.TakeErrors());
    }

    [Fact]
    public void A_broken_table_does_not_keep_the_others_away()
    {
        SettingsStore.Current.Set("Language", "Test");
        // The language chosen above leads to this path. Its list is null, so reading the table
        // fails, while the text database after it must still be loaded.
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
        // The first run has no newer version to fetch and reads the tables. From then on they are
        // in use.
        _client.Run(new UpdateData().Run());
        Assert.Equal(GameState.Login, _client.Game.curState);

        _server.Offer(2, null, ("shared", Sour, ContentHash.Of(Sour)));
        _client.Game.dlcUrl = _server.Url;
        _client.Run(new UpdateData().Run());
        // The second run finds version 2, but with tables already read it asks for a restart
        // instead of going on.
        Assert.Equal("NeedRestartApp", Assert.Single(TestClient.Boxes).Message1!.text);
        TestClient.Boxes.Single().Close();
        Assert.True(Application.WantsToQuit);
        _client.TakeErrors(); // There are no tables here, and no login.
    }

    /// <summary>
    /// Runs one update to its end, successful or not. The results are left in DlcManager, where the
    /// tests read them.
    /// </summary>
    void Update(string key = "")
    {
        var update = CoroutineHandler.StartStaticCoroutine(DlcManager.UpdateRoutine(_server.Url, key))!;
        _client.StepUntil(() =>
        {
            // The routine stops before a download until the player agrees. The condition is asked
            // again and again while the client steps, so the consent is given as soon as it is
            // wanted.
            if (DlcManager.NeedDownLoad) DlcManager.ReadyDownLoad = true;
            return update.IsDone;
        });
    }

    /// <summary>
    /// Reads the word of a bundle through the ordinary loading path, so downloads and the program's
    /// content are chosen between as in the game. Gives null if there is no such asset.
    /// </summary>
    string? Word(string bundle)
    {
        var load = AssetBundleManager.LoadAssetAsync(bundle, "word", typeof(TextAsset));
        _client.StepUntil(() => load.IsDone);
        // Lets go of the bundle, so that a later call reads it anew and can see what an update has
        // changed. The finished load still holds its asset.
        AssetBundleManager.UnloadAssetBundle(bundle);
        return load.GetAsset<TextAsset>()?.Text;
    }
}
