/*
 * Runs the Builder over a small content folder and checks the bundles, the manifest and the error
 * lines that come out. Write puts source files under Content, Build runs the Builder and returns
 * its errors, and Manifest and OpenAll read the result back from Bundles. Several tests build
 * twice in the same folder, to see what the second run keeps, rewrites or deletes.
 */
using Skarn.ContentBuilder;

namespace Skarn.Platform.Tests;

public sealed class BuilderTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test, so no test finds the bundles or the cache of
    /// another.
    /// </summary>
    readonly string _folder = Directory.CreateTempSubdirectory("skarn-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Sources name their class in "$type", so Hero must be registered before the first build.
    /// </summary>
    static BuilderTests() => AssetTypes.Add(typeof(Hero));

    public sealed class Hero : DataAsset
    {
        public int Health;
        public TextAsset[] Texts = [];
        public Template? Look;
    }

    string Content => Path.Combine(_folder, "content");
    string Bundles => Path.Combine(_folder, "bundles");

    void Write(string name, string text)
    {
        var path = Path.Combine(Content, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    /// <summary>
    /// Cuts the content folder and the separator after it, so that "…/content/a/look.xml(3): error:
    /// …" becomes "a/look.xml(3): error: …". That needs each error to begin with a path in Content.
    /// </summary>
    string[] Build() => [.. new Builder(Content, Bundles).Run().Select(error => error.ToString()[(Content.Length + 1)..])];

    /// <summary>
    /// Opens in the manifest's order, which may put a bundle before those it depends on, as
    /// "heroes" before "looks/base". References are followed only at Take, when all are open.
    /// </summary>
    BundleSet OpenAll()
    {
        var set = new BundleSet();
        foreach (var name in Manifest().Names) Assert.NotNull(set.Open(name, File.ReadAllBytes(Path.Combine(Bundles, name))));
        return set;
    }

    BundleManifest Manifest() => BundleManifest.Load(Path.Combine(Bundles, PlatformName.Current))!;

    [Fact]
    public void Folders_become_bundles_with_their_files_in_ordinal_order()
    {
        Write("heroes/choc.json", """{ "$type": "Hero", "health": 3, "texts": ["*"], "look": "looks/choc:Choc" }""");
        Write("heroes/a.txt", "a");
        Write("heroes/B.txt", "B");
        Write("heroes/_draft.txt", "no asset");
        // With split each file is a bundle of its own, and lowerCase is for the bundle's name
        // alone: Choc.xml becomes the asset "Choc" in "looks/choc".
        Write("looks/bundle.json", """{ "split": true, "lowerCase": true }""");
        Write("looks/Choc.xml", "<Use template='looks/base:Base' />");
        Write("looks/Base.xml", "<Node name='base' />");

        Assert.Empty(Build());

        var manifest = Manifest();
        Assert.Equal(["heroes", "looks/base", "looks/choc"], manifest.Names);
        // The hero names only looks/choc. looks/base is there because Choc uses it, so
        // dependencies include those of dependencies.
        Assert.Equal(["looks/base", "looks/choc"], manifest.DependenciesOf("heroes"));
        Assert.Equal(manifest.HashOf("heroes"), ContentHash.Of(File.ReadAllBytes(Path.Combine(Bundles, "heroes"))));
        var hero = OpenAll().Find("heroes")!.Take<Hero>("choc")!;
        Assert.Equal((3, "base"), (hero.Health, hero.Look!.Root.Name));
        // Ordinal order puts "B" before "a", as capitals have lower codes. The draft with the
        // underscore is not among them.
        Assert.Equal(["B", "a"], hero.Texts.Select(text => text.Text));
    }

    [Fact]
    public void Every_fault_is_told_with_its_file_and_line_and_the_former_bundles_stay()
    {
        Write("a/good.txt", "1");
        Assert.Empty(Build());
        var before = File.ReadAllBytes(Path.Combine(Bundles, "a"));

        Write("a/good.txt", "2");
        Write("a/look.xml", "<Node>\n<Node/>\n<Nothing/></Node>");
        Write("a/hero.json", "{ \"$type\": \"Hero\",\n\"look\": \"b:none\" }");
        Write("b/other.txt", "");
        Assert.Equal(
            ["a/hero.json(2): error: there is no Template 'b:none'", "a/look.xml(3): error: there is no class 'Nothing'"],
            Build());
        // good.txt is sound and now holds "2", but the faults beside it keep the whole bundle as
        // it was.
        Assert.Equal(before, File.ReadAllBytes(Path.Combine(Bundles, "a")));

        Write("a/hero.json", "{ \"$type\": \"Process\" }");
        Write("a/cut.json", "{\n\n");
        // This makes "a/b" a bundle inside "a", which has files itself.
        Write("a/b/c.txt", "");
        Write("a/b/c.exe", "");
        Write("loose.txt", "");
        var errors = string.Join('\n', Build());
        Assert.Contains("a/hero.json(1): error: there is no data asset class 'Process'", errors);
        Assert.Contains("a/cut.json(3): error: ", errors);
        Assert.Contains("a/b/c.exe: error: no importer knows this kind of file", errors);
        Assert.Contains("'a' cannot hold files of its own beside the bundle 'a/b'", errors);
        Assert.Contains("loose.txt: error: a file needs a folder", errors);
    }

    [Fact]
    public void Only_what_changed_is_written_and_what_is_gone_goes()
    {
        Write("a/text.txt", "1");
        Write("b/text.txt", "1");
        Write("c/text.txt", "1");
        Assert.Empty(Build());
        // An old time as a mark: a bundle that is written again gets the present time, one that is
        // left alone keeps this one.
        foreach (var name in (string[])["a", "b"]) File.SetLastWriteTimeUtc(Path.Combine(Bundles, name), DateTime.UnixEpoch);

        Write("b/text.txt", "2");
        Directory.Delete(Path.Combine(Content, "c"), recursive: true);
        Assert.Empty(Build());

        Assert.Equal(DateTime.UnixEpoch, File.GetLastWriteTimeUtc(Path.Combine(Bundles, "a")));
        Assert.Equal("2", OpenAll().Find("b")!.Take<TextAsset>("text")!.Text);
        Assert.False(File.Exists(Path.Combine(Bundles, "c")));
    }

    [Fact]
    public void A_build_that_was_ended_in_mid_write_does_not_spoil_the_next_one()
    {
        Write("a/beep.sound", "instrument beep\n  sine");
        Assert.Empty(Build());
        // Leaves the first 30 bytes of each cache entry, as if the program had ended while writing
        // it.
        foreach (var kept in Directory.GetFiles(Path.Combine(_folder, "bundles.work", "cache"))) File.WriteAllBytes(kept, File.ReadAllBytes(kept)[..30]);

        // The new file changes bundle "a", so it has to be put together again, with the sound
        // whose cache entry is now cut.
        Write("a/text.txt", "2");
        Assert.Empty(Build());
        Assert.NotNull(OpenAll().Find("a")!.Take<SoundClip>("beep"));
    }
}
