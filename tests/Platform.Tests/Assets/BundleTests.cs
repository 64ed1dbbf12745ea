/*
 * Opens bundles from sources in memory or from a temporary folder and checks what comes out:
 * filled assets, references, load hooks, errors, scenes and manifests. TestBundles packs and opens
 * them and gathers the errors in Errors, while TestLoop steps the frames in which loads get done.
 * Lesson, LessonTable and Marker write what happens to them into static logs, so a test that reads
 * such a log has to begin with an empty one.
 */
using System.Numerics;

namespace Skarn.Platform.Tests;

public sealed class BundleTests : IDisposable
{
    readonly TestLoop _loop = new();
    readonly TestBundles _bundles = new();
    readonly string _folder = Directory.CreateTempSubdirectory("skarn-").FullName;

    /// <summary>
    /// The list is static and outlives the instance that xUnit makes for each test, so it is
    /// emptied here.
    /// </summary>
    public BundleTests() => Lesson.Loaded.Clear();

    public void Dispose()
    {
        Directory.Delete(_folder, recursive: true);
        _loop.Dispose();
    }

    static BundleTests()
    {
        AssetTypes.Add(typeof(Lesson));
        AssetTypes.Add(typeof(LessonTable));
        AssetTypes.Add(typeof(Marker));
    }

    public enum Aim { Auto, Hand }

    public sealed class Level
    {
        public int Price;
        public Lesson? Unlocks;
    }

    public sealed class Lesson : DataAsset
    {
        public static readonly List<string> Loaded = [];

        public int Cost = 5;
        /// <summary>
        /// Written small on purpose of the check: the sources say "cost" and "aimMode", and both
        /// Cost and aimMode are filled.
        /// </summary>
        public Aim aimMode;
        public Vector3 Offset;
        public Level[] Levels = [];
        public Lesson? Next;
        /// <summary>
        /// A field of type Node can name a Template and gets its root node, so "effects:fire"
        /// arrives here as the node "flame".
        /// </summary>
        public Node? Effect;

        protected override void OnLoaded() => Loaded.Add(Name);
    }

    public sealed class LessonTable : DataAsset
    {
        public Lesson?[] Skills = [];

        /// <summary>
        /// Writes the number of skills, which shows that the references are filled in before the
        /// hook runs.
        /// </summary>
        protected override void OnLoaded() => Lesson.Loaded.Add($"{Name} of {Skills.Length}");
    }

    public sealed class Marker : Component
    {
        public static string Log = "";
        protected override void OnCreated() => Log += $"+{Node.Name}";
        protected override void OnDestroyed() => Log += $"-{Node.Name}";
    }

    [Fact]
    public void Data_assets_are_filled_by_name_and_refer_to_others()
    {
        // Opened first, because "a" below refers to it by "effects:fire" and a bundle that is not
        // open would be an error.
        _bundles.Open("effects", ("fire", "Template", "<Node name='flame'/>"));
        var skill = _bundles.Open("skills",
            ("a", "Lesson", """
                {
                  "$type": "Lesson", // a comment
                  "cost": 7, "aimMode": "hand", "offset": "1,2,3", "next": "b", "effect": "effects:fire",
                  "levels": [ { "price": 3, "unlocks": "b" }, { "price": 4 } ],
                }
                """),
            ("b", "Lesson", "{}")).Take<Lesson>("a")!;

        Assert.Empty(_bundles.Errors);
        Assert.Equal((7, Aim.Hand, new(1, 2, 3), "b", "flame"), (skill.Cost, skill.aimMode, skill.Offset, skill.Next!.Name, skill.Effect!.Name));
        // The second level names no lesson, so its Unlocks stays null.
        Assert.Equal([(3, skill.Next), (4, null)], skill.Levels.Select(level => (level.Price, level.Unlocks)));
        // "b" is an empty object: what the source does not name keeps the value of the field's
        // initializer.
        Assert.Equal(5, skill.Next.Cost);
    }

    /// <summary>
    /// Lines count from 1, and each \n in a source moves the faulty part down, so that a message
    /// with the line of the asset's beginning would not pass. Where the expected text stops after a
    /// colon, the rest of the message is left open.
    /// </summary>
    [Theory]
    [InlineData("{\n\"price\": 1 }", "(2): error: Lesson has no 'price'")]
    [InlineData("{\n\"cost\": 1.5 }", "(2): error: Cost: ")]
    [InlineData("{ \"levels\": [\n{ \"price\": 1 },\n{ \"prize\": 1 } ] }", "(3): error: Levels: ")]
    [InlineData("{\n\"offset\": \"1,2\" }", "(2): error: Offset: '1,2' needs 3 numbers")]
    [InlineData("{ \"levels\": [\n{ \"unlocks\": \"c\" } ] }", "(2): error: there is no Lesson 'c'")]
    [InlineData("{\n\"next\": \"a\" }", "(2): error: 'a' refers back to this asset")]
    [InlineData("{\n\"next\": \"other:a\" }", "(2): error: 'other:a' lies in a bundle that does not exist or is not open")]
    [InlineData("{ \"cost\": 1\n", "(2): error: ")]
    public void A_fault_in_a_data_asset_is_named_with_its_line(string json, string error)
    {
        var skills = _bundles.Open("skills", ("a", "Lesson", json), ("b", "Lesson", "{ \"cost\": 9 }"));
        // A fault costs neither the asset nor its neighbour: both lessons are still handed out,
        // and just one error is told.
        Assert.Equal(2, skills.TakeAll(typeof(Lesson)).Count);
        Assert.StartsWith("skills:a" + error, Assert.Single(_bundles.Errors));
    }

    [Fact]
    public void Loaded_hooks_run_once_in_the_bundles_order_whatever_the_references()
    {
        var bundle = _bundles.Open("skills",
            ("a", "Lesson", "{ \"next\": \"c\" }"), ("all", "LessonTable", "{ \"skills\": [\"c*\", null, \"a\"] }"), ("c", "Lesson", "{}"), ("c2", "Lesson", "{}"));

        // "c*" stands for c and c2 in the bundle's order, null keeps its place and "a" comes last,
        // which makes four entries. The calls run from left to right, so c, c2 and a are loaded
        // one by one before the table.
        Assert.Equal([bundle.Take<Lesson>("c"), bundle.Take<Lesson>("c2"), null, bundle.Take<Lesson>("a")], bundle.Take<LessonTable>("all")!.Skills);
        Assert.Equal(["c", "c2", "a", "all of 4"], Lesson.Loaded);

        Lesson.Loaded.Clear();
        bundle = _bundles.Open("skills", ("a", "Lesson", "{ \"next\": \"c\" }"), ("all", "LessonTable", "{ \"skills\": [\"*\"] }"), ("c", "Lesson", "{}"));
        // Taking the table alone brings in a and c, which it refers to. Their hooks still follow
        // the bundle's order, a, all, c, though the table needs c. The TakeAll after it finds both
        // lessons loaded and adds nothing to the log.
        bundle.TakeAll(typeof(LessonTable));
        bundle.TakeAll(typeof(Lesson));
        Assert.Equal(["a", "all of 2", "c"], Lesson.Loaded);
        // A pattern can also reach into another open bundle. It finds the two lessons of the
        // "skills" opened last, not the three of the one before.
        Assert.Equal(2, _bundles.Open("others", ("all", "LessonTable", "{ \"skills\": [\"skills:*\"] }")).Take<LessonTable>("all")!.Skills.Length);
    }

    [Fact]
    public void Loads_are_done_in_a_later_frame_also_when_there_is_nothing()
    {
        // Two assets share the name "a"; the type that is asked for tells them apart.
        var bundle = _bundles.Open("b", ("a", "TextAsset", "1"), ("a", "BinaryAsset", "2"), ("b", "TextAsset", "3"));
        AssetLoad one = bundle.Load("a", typeof(TextAsset)), all = bundle.LoadAll(typeof(TextAsset)), none = bundle.Load("x", typeof(TextAsset));
        // Released while all three loads are still waiting: they have to finish all the same, and
        // the bundle is gone from the set afterwards.
        bundle.Release();
        Assert.False(one.IsDone || all.IsDone || none.IsDone);

        _loop.Step();

        Assert.True(one.IsDone && all.IsDone && none.IsDone);
        Assert.Equal("1", ((TextAsset)one.Asset!).Text);
        Assert.Equal(["a", "b"], all.Assets.Select(asset => asset.Name));
        Assert.Null(none.Asset);
        Assert.Equal(["b:x: error: there is no such TextAsset"], _bundles.Errors);
        Assert.Null(_bundles.Set.Find("b"));
    }

    [Fact]
    public void A_bundle_file_is_read_in_the_background()
    {
        Directory.CreateDirectory(Path.Combine(_folder, "deep"));
        File.WriteAllBytes(Path.Combine(_folder, "deep", "b"), TestBundles.Pack(("a", "TextAsset", "1")));
        // The file that "../deep/b" leads to does exist, so only the way out of the folder can be
        // the reason for its refusal.
        BundleLoad load = _bundles.Set.LoadFile(_folder, "deep/b"), missing = _bundles.Set.LoadFile(_folder, "none"), outside = _bundles.Set.LoadFile(_folder + "/deep", "../deep/b");
        Assert.False(load.IsDone);
        _loop.StepUntilDone(load);
        _loop.StepUntilDone(missing);
        _loop.StepUntilDone(outside);

        Assert.Equal("1", load.Bundle!.Take<TextAsset>("a")!.Text);
        Assert.True(missing.Bundle is null && outside.Bundle is null);
        Assert.Equal(2, _bundles.Errors.Count);
        Assert.Contains(_bundles.Errors, error => error.StartsWith("none: error:", StringComparison.Ordinal));
    }

    [Fact]
    public void A_cut_or_altered_bundle_is_refused()
    {
        var file = TestBundles.Pack(("a", "TextAsset", "some text"));
        Assert.Null(_bundles.Set.Open("cut", file[..^3]));
        Assert.Null(_bundles.Set.Open("empty", []));
        // Flips one bit and keeps the length, so the contents themselves must be checked and not
        // just their size.
        file[^5] ^= 1;
        Assert.Null(_bundles.Set.Open("altered", file));
        Assert.Equal(
            ["cut: error: the bundle file is cut or altered", "empty: error: this is no bundle file", "altered: error: the bundle file is cut or altered"],
            _bundles.Errors);
    }

    [Fact]
    public void An_unknown_class_is_named_and_never_made()
    {
        // Names a class that .NET really has but that was not added to AssetTypes. Asking for
        // every object below gives the text alone.
        var bundle = _bundles.Open("b", ("evil", "System.Diagnostics.Process", "{}"), ("good", "TextAsset", "1"));
        Assert.Single(bundle.TakeAll(typeof(object)));
        Assert.Equal(["b:evil: error: this program knows no class 'System.Diagnostics.Process'"], _bundles.Errors);
    }

    [Fact]
    public void A_scene_takes_the_place_of_the_former_one()
    {
        // Static as well, and not emptied by the constructor.
        Marker.Log = "";
        new Node("old").Add<Marker>();
        var kept = new Node("kept");
        kept.Add<Marker>();
        kept.KeepAcrossScenes();
        var bundle = _bundles.Open("scenes", ("Lobby", "Template", "<Scene><Node name='a'><Marker/></Node><Node name='b'><Marker/></Node></Scene>"));

        var load = bundle.LoadScene("Lobby");
        Assert.Equal(0, load.Progress);
        _loop.StepUntilDone(load);

        // The old scene's node goes before those of the new one are made, and "kept" is neither
        // destroyed nor made again.
        Assert.Equal("+old+kept-old+a+b", Marker.Log);
        Assert.Equal(["kept", "a", "b"], GameLoop.Current.TopNodes.Select(node => node.Name));

        var missing = bundle.LoadScene("Nowhere");
        _loop.StepUntilDone(missing);
        Assert.True(missing.HasFailed);
        // A scene that is not found leaves the running one as it is: kept, a and b.
        Assert.Equal(3, GameLoop.Current.TopNodes.Count);
        Assert.Equal(["scenes:Nowhere: error: there is no such Template"], _bundles.Errors);
    }

    [Fact]
    public void A_manifest_keeps_order_hashes_and_dependencies()
    {
        var hash = ContentHash.Of("file"u8);
        var path = Path.Combine(_folder, "Linux");
        // "b" stands before "a" to show that the order given is kept and not sorted.
        File.WriteAllBytes(path, new BundleManifest([new("b", hash, ["a"]), new("a", 0, [])]).Write());

        var manifest = BundleManifest.Load(path)!;
        Assert.Equal(["b", "a"], manifest.Names);
        Assert.Equal(["a"], manifest.DependenciesOf("b"));
        Assert.Equal((hash, null), (manifest.HashOf("b")!.Value, manifest.HashOf("c")));

        Assert.Null(BundleManifest.Load(path + "x"));
        Assert.Null(BundleManifest.Read("<html>"u8, "https://host/manifest"));
        Assert.Null(BundleManifest.Read("[null]"u8, "https://host/manifest"));
        // Two failures, one for each Read: the first text is no JSON, the second is JSON but holds
        // null where a bundle should be.
        Assert.Equal(2, _loop.TakeFailures().Count(static failure => failure.StartsWith("https://host/manifest: error: this is no manifest")));
    }

    /// <summary>
    /// Refused are empty names, absolute ones, empty parts as in "a//b", and "..". Backslashes and
    /// drive letters are refused on each system, also where they would be plain characters of a
    /// file name.
    /// </summary>
    [Theory]
    [InlineData("a", true)]
    [InlineData("a/b.c", true)]
    [InlineData("", false)]
    [InlineData("/etc/passwd", false)]
    [InlineData("a/../../b", false)]
    [InlineData("..", false)]
    [InlineData(@"a\..\b", false)]
    [InlineData("C:/b", false)]
    [InlineData("a//b", false)]
    public void Names_never_lead_out_of_their_folder(string name, bool allowed) =>
        Assert.Equal(allowed, ContentPath.TryJoin(_folder, name, out _));
}
