using System.Diagnostics;
using System.Numerics;
using Skarn.Desktop;

namespace Skarn.Stage;

/// <summary>Brings the scene up and counts its frames.</summary>
sealed class Show(Options options, GameWindow window)
{
    static readonly string[] Heroes = ["mochi", "crumb", "fizz", "plum", "pepper", "puff", "cocoa", "panda", "ruby"];

    readonly BundleSet _bundles = new();

    public Steps Run()
    {
        var manifest = BundleManifest.Load(Path.Combine(AppFolders.Content, PlatformName.Current)) ?? throw new FileNotFoundException("The content is not built");
        foreach (var name in manifest.Names) yield return _bundles.LoadFile(AppFolders.Content, name);

        yield return _bundles.Find("stage")!.LoadScene("corner");
        var start = new Vector3(-700, 0, -1250);
        var camera = new Node("camera").Add<Camera>();
        camera.Node.Add<CameraBrain>();
        var player = _bundles.Find("stage")!.Take<Template>("hero")!.Clone(start, Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI));
        var panel = _bundles.Find("stage")!.Take<Template>("panel")!.Clone();
        player.Add(new Player { Camera = camera, Effect = Effect, StrikeButton = panel.Find("strike")!.Get<Button>()! });
        new Node("view").Add(new VirtualCamera { Follow = player, LookAt = player });
        for (var i = 1; i < options.Heroes; i++) AddWanderer(i, start);

        yield return GameLoop.Current.TopNodes.Select(node => node.GetBelow<GroundPainter>()).First(painter => painter is not null);
        if (options.Frames > 0) yield return GameLoop.Current.Routines.Start(Count());
    }

    Template Effect(string name) => _bundles.Find("effects")!.Take<Template>(name)!;

    void AddWanderer(int number, Vector3 middle)
    {
        var (sine, cosine) = MathF.SinCos(number * MathF.Tau * 0.382f);
        var far = 250 + number * 60;
        var hero = _bundles.Find("stage")!.Take<Template>("hero")!.Clone(middle + new Vector3(cosine * far * 1.4f, 0, sine * far * 0.8f), Quaternion.Identity);
        hero.GetBelow<ModelRenderer>()!.Model = _bundles.Find("models/heroes")!.Take<ModelAsset>(Heroes[number % Heroes.Length]);
        hero.Add(new Wanderer { Phase = number * 0.618f % 1, Effect = Effect });
    }

    Steps Count()
    {
        // The first frames still send meshes and textures to the graphics device.
        for (var i = 0; i < Math.Min(10, options.Frames - 1); i++) yield return null;
        var clock = Stopwatch.StartNew();
        var work = Environment.CpuUsage.TotalTime;
        var memory = GC.GetAllocatedBytesForCurrentThread();
        var frames = Math.Max(1, options.Frames - 10);
        for (var i = 0; i < frames; i++) yield return null;

        // On a busy machine the processor's own time tells more than the clock.
        Console.WriteLine($"""
            {clock.Elapsed.TotalMilliseconds / frames:0.0} ms a frame, {(Environment.CpuUsage.TotalTime - work).TotalMilliseconds / frames:0.0} ms of all processors
            {window.Draws} draws, {SceneView.Current.Renderers.OfType<ParticleSystem>().Sum(system => system.Count)} particles, {(GC.GetAllocatedBytesForCurrentThread() - memory) / frames} bytes of new memory
            """);
        if (options.Shot is { } file) window.SavePicture(file);
        yield return null;
        Application.Quit();
    }
}
