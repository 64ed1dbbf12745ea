using BenchmarkDotNet.Attributes;
using Skarn.Client;
using Skarn.Platform;

namespace Skarn.Bench;

/// <summary>
/// A list of 1,000 friends, each a row with portrait, name, level and button. A frame in which it scrolls may take 1 ms and
/// allocate nothing; filling it may take 100 ms.
/// </summary>
[MemoryDiagnoser]
public class ListBenchmarks
{
    const int Friends = 1000;

    readonly BundleSet _bundles = new();
    ListView _list = null!;
    float _way;

    [GlobalSetup]
    public void Open()
    {
        GameLoop.Restart();
        GameLoop.Failed += static e => throw new InvalidOperationException("the list fails", e);
        AssetTypes.AddFrom(typeof(Window).Assembly);
        var folder = Path.Combine(AppContext.BaseDirectory, "content");
        var manifest = BundleManifest.Load(Path.Combine(folder, PlatformName.Current))!;
        foreach (var name in (string[])[.. manifest.DependenciesOf("stage"), "stage"])
            for (var load = _bundles.LoadFile(folder, name); !load.IsDone;) GameLoop.Current.Step(0);
        _list = _bundles.Find("stage")!.Take<Template>("lists")!.Clone().GetBelow<ListView>()!;
        Fill();
    }

    [Benchmark]
    public void Fill()
    {
        _list.Clear();
        for (var i = 0; i < Friends; i++) Show(_list.AddItem(i)!.Node, i);
        Frame();
    }

    static void Show(Node friend, int number)
    {
        friend.Find("Name")!.Get<Label>()!.text = $"Friend {number}";
        friend.Find("Level")!.Get<Label>()!.text = $"Lv {number % 50}";
    }

    /// <summary>Half a row further, to the end and back.</summary>
    [Benchmark]
    public void Scroll()
    {
        _way = _list.verticalPosition switch { >= 1 => -1, <= 0 => 1, _ => _way };
        _list.verticalPosition += _way * 0.5f / Friends;
        Frame();
    }

    [Benchmark]
    public void Rest() => Frame();

    /// <summary>All that is done for a frame but what the graphics device does.</summary>
    void Frame()
    {
        GameLoop.Current.Step(1 / 60f);
        foreach (var canvas in GameLoop.Current.View.Canvases) _ = canvas.List;
    }
}
