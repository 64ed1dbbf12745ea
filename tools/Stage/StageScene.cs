using System.Numerics;

namespace Skarn.Stage;

/// <summary>A corner of an island with heroes, sounds and the player's panel. It needs no window.</summary>
public sealed class StageScene
{
    static readonly string[] Needed = ["stage", "effects", "models/heroes", "audiomixer", "musics/lobby", "sounds", "uiaudios/click", "uiaudios/open", "uiaudios/close"];
    static readonly string[] Heroes = ["mochi", "crumb", "fizz", "plum", "pepper", "puff", "cocoa", "panda", "ruby"];
    static readonly Vector3 Start = new(-700, 0, -1250);

    readonly BundleSet _bundles = new();

    // Windows name the game's own classes.
    static StageScene() => AssetTypes.AddFrom(typeof(Client.Window).Assembly);

    internal Walls Walls { get; private set; } = null!;
    internal SoundMixer Mixer { get; private set; } = null!;

    internal Steps Load()
    {
        var manifest = BundleManifest.Load(Path.Combine(AppFolders.Content, PlatformName.Current)) ?? throw new FileNotFoundException("The content is not built");
        foreach (var name in Needed.SelectMany(manifest.DependenciesOf).Concat(Needed).Distinct()) yield return _bundles.LoadFile(AppFolders.Content, name);
    }

    /// <summary>Loads the content and enters. Heroes beside the player's fight by themselves.</summary>
    public Steps Enter(int heroes = 1)
    {
        yield return GameLoop.Current.Routines.Start(Load());
        yield return _bundles.Find("stage")!.LoadScene("corner");
        Walls = new(GameLoop.Current.TopNodes);
        Mixer = Take<SoundMixer>("audiomixer:audiomixer");

        var camera = new Node("camera").Add<Camera>();
        camera.Node.Add<CameraBrain>();
        camera.Node.Add<SoundListener>();
        var panel = Take<Template>("stage:panel").Clone();
        var hero = Take<Template>("stage:hero").Clone(Start, Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI));
        new Node("view").Add(new VirtualCamera { Follow = hero, LookAt = hero });
        var player = hero.Add(new Player { Stage = this, Camera = camera });
        panel.Add(new SoundSource { Output = Mixer.FindGroup("SFX/UI") });
        panel.Add(new Panel { Stage = this, Player = player, Tag = AddTag("tag", hero, camera, panel) });
        for (var i = 1; i < heroes; i++) AddWanderer(i, camera, panel);

        new Node("music").Add(new SoundSource { Clip = Take<SoundClip>("musics/lobby:lobby"), Output = Mixer.FindGroup("Music/BGM"), Loop = true }).Play();
    }

    /// <summary>"bundle:name"</summary>
    internal T Take<T>(string name) where T : Asset =>
        name.Split(':') is [var bundle, var asset] && _bundles.Find(bundle)?.Take<T>(asset) is { } found ? found : throw new KeyNotFoundException($"There is no {typeof(T).Name} '{name}'");

    void AddWanderer(int number, Camera camera, Node panel)
    {
        var (sine, cosine) = MathF.SinCos(number * MathF.Tau * 0.382f);
        var far = 250 + number * 60;
        var name = Heroes[number % Heroes.Length];
        var hero = Take<Template>("stage:foe").Clone(Start + new Vector3(cosine * far * 1.4f, 0, sine * far * 0.8f), Quaternion.Identity);
        hero.GetBelow<ModelRenderer>()!.Model = Take<ModelAsset>($"models/heroes:{name}");
        hero.Add(new Wanderer { Stage = this, Phase = number * 0.618f % 1 });
        AddTag("foe-tag", hero, camera, panel).Find("name")!.Get<Label>()!.text = char.ToUpperInvariant(name[0]) + name[1..];
    }

    Node AddTag(string template, Node hero, Camera camera, Node panel)
    {
        var tag = Take<Template>($"stage:{template}").Clone(panel);
        tag.Add(new NameTag { Hero = hero, Camera = camera });
        // Under everything that the player can touch.
        tag.MoveToFirst();
        return tag;
    }
}
