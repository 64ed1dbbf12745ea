#pragma warning disable IDE0011, IDE0055
using System.Numerics;
using SkiaSharp;
using Skarn.Desktop;
using Svg.Skia;

GameLoop.Failed += e => Console.Error.WriteLine(e);
var clock = System.Diagnostics.Stopwatch.StartNew();
Screen.Quality = Enum.Parse<DrawQuality>(args.FirstOrDefault(a => a.StartsWith("q="))?[2..] ?? "Good");
using var window = new GameWindow("Stage");
var root = "content/models";
var cache = new Dictionary<string, ModelAsset>();
ModelAsset Model(string path, params (string, string)[] colors)
{
    var key = path + string.Join(",", colors);
    if (cache.TryGetValue(key, out var known)) return known;
    var file = $"{root}/{path}.model";
    (string, string)? Find(string name) => Path.Combine(Path.GetDirectoryName(file)!, name + ".model") is var other && File.Exists(other) ? (other, File.ReadAllText(other)) : null;
    var text = File.ReadAllText(file) + string.Concat(colors.Select(c => $"\ncolor {c.Item1} {c.Item2}"));
    return cache[key] = Recipe.Read(file, text, Find).Build(path, path.StartsWith("props/choc") ? 0.25f : 0.35f);
}
using var svg = new SKSvg();
svg.Load("content/effects/shapes.svg");
using var bitmap = new SKBitmap(new SKImageInfo(1024, 1024, SKColorType.Rgba8888, SKAlphaType.Premul));
using (var c = new SKCanvas(bitmap)) c.DrawPicture(svg.Picture);
var atlas = new Texture(1024, 1024, bitmap.Bytes) { Mipmaps = true };
string[] names = ["glow", "disc", "burst", "ring", "puff", "trail", "slash", "foot", "spark", "star", "bubble", "plus", "arrow", "shard", "beam", "rune"];
Sprite Fx(string name) => new() { Name = name, Texture = atlas, Source = new(Array.IndexOf(names, name) % 4 * 256 + 2, Array.IndexOf(names, name) / 4 * 256 + 2, 252, 252), Size = new(100) };
Sprite Tile(string color)
{
    using var b = new SKBitmap(new SKImageInfo(150, 150, SKColorType.Rgba8888, SKAlphaType.Premul));
    using var g = new SKCanvas(b);
    var col = SKColor.Parse(color);
    g.DrawRoundRect(4, 12, 142, 142, 24, 24, new SKPaint { Color = new(0x7A, 0x46, 0x30, 128), IsAntialias = true });
    g.DrawRoundRect(4, 4, 142, 142, 24, 24, new SKPaint { Color = col, IsAntialias = true });
    g.DrawRoundRect(14, 14, 122, 120, 18, 18, new SKPaint { Color = new(255, 255, 255, 56), IsAntialias = true });
    g.DrawRoundRect(26, 22, 74, 12, 6, 6, new SKPaint { Color = new(255, 255, 255, 153), IsAntialias = true });
    return new() { Texture = new(150, 150, b.Bytes) { Mipmaps = true }, Source = new(0, 0, 150, 150), Size = new(150) };
}

Vector3 H = new(-700, 0, -1250);
Node At(string name, Vector3 place, float yaw = 0, float scale = 1, float lean = 0) => new(name) { LocalPosition = place, LocalScale = new(scale), LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, lean * MathF.PI / 180) * Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw * MathF.PI / 180) };
void Prop(string name, Vector3 place, float yaw = 0, float scale = 1, float lean = 0, params (string, string)[] colors) =>
    At(name, place, yaw, scale, lean).Add(new ModelRenderer { Still = true, Model = Model("props/" + name, colors) });

var ground = new Node("ground");
ground.Add<GroundRenderer>();
ground.Add<GroundPainter>();
ground.Add<IslandPaint>();
ground.Add<FloorPaint>();
var walls = 0;
void Wall(float x, float z, int nx, int nz, Vector3 from)
{
    for (var i = 0; i < nx; i++) for (var j = 0; j < nz; j++)
    {
        var at = from + new Vector3(x + i * 100, 0, z + j * 100);
        Prop("choc", at);
        At("contact", at).Add<ContactPaint>();
        if (walls++ % 3 == 1) Prop("icing", at);
    }
}
Wall(-520, 300, 4, 1, H); Wall(-520, 400, 1, 1, H); Wall(420, -230, 3, 1, H); Wall(950, 260, 1, 3, H); Wall(-700, -330, 1, 2, H);
void Grass(float x, float z, float rx, float rz) => At("grass", H + new Vector3(x, 0, z)).Add(new GrassPatch { Radius = new(rx, rz) });
Grass(-560, 40, 170, 130); Grass(560, -470, 230, 110); Grass(130, 700, 260, 110); Grass(-980, 520, 200, 160); Grass(1180, 60, 160, 190);
At("lava", H + new Vector3(620, 0, 110)).Add<LavaPaint>();
foreach (var s in new Vector3[] { new(-60, 0, -540), new(-190, 0, 600), new(840, 0, 600), new(-1090, 0, -240) })
{
    At("sugar", H + s).Add<DoilyPaint>();
    Prop("star", H + s, 180, 1.2f);
}
var tiles = At("tiles", H + new Vector3(-1205, 0, -45)).Add<TileMap>();
Sprite blue = Tile("#5C9DF5"), red = Tile("#F2728A");
for (var i = 0; i < 3; i++) for (var j = 0; j < 3; j++) tiles.SetTile((i, j), i + j < 3 ? blue : red);
ModelAsset[] posts = [Model("props/post", ("body", "#E9C3A8>#FBE6D0")), Model("props/post", ("body", "#E89DAE>#F6BCC8"))];
foreach (var (x, z, dx, dz) in new[] { (-1950f, -1950f, 100f, 0f), (-1950, 1950, 100, 0), (-1950, -1850, 0, 100), (1950, -1850, 0, 100) })
    At("border", new(x, 0, z)).Add(new ModelRow { Models = posts, Count = dx > 0 ? 40 : 38, Step = new(dx, 0, dz) });
foreach (var (x, z, kind, sc) in new[] { (-2110f, -900f, "lolly", 1f), (-2105f, -1560f, "cone", .8f), (-2110f, -480f, "donut", .8f), (-760f, -2130f, "donut", .7f), (-1180f, -2110f, "lolly", .8f), (120f, -2115f, "cone", .8f) })
    Prop(kind, new(x, 0, z), 0, sc, 18);
Prop("flag", H + new Vector3(-980, 0, 180), 0, 1, 15);
string[] sweets = ["#FF4D7E>#FF86A8", "#2FA9E0>#7FDCF5", "#8A56E0>#BE9BF7", "#F59A1F>#FFCB5A"];
var rnd = new Random(12);
for (var i = 0; i < 16; i++) Prop("sweet", H + new Vector3(rnd.Next(-1000, 1100), 0, rnd.Next(-620, 700)), rnd.Next(360), 1, 0, ("core", sweets[i % 4]));

Node Hero(string kind, float x, float z, float yaw, params (string Clip, float Phase)[] clips)
{
    var node = At(kind, H + new Vector3(x, 0, z), yaw);
    var body = new Node("body", node) { LocalScale = new(1.5f) };
    var model = body.Add(new ModelRenderer { Model = Model((kind is "jelly" or "muffin" ? "creatures/" : "heroes/") + kind) });
    Pose(model, clips);
    body.Add<Stance>();
    return node;
}
void Pose(ModelRenderer model, (string Clip, float Phase)[] clips)
{
    var asset = model.Model!;
    for (var i = 0; i < asset.Joints.Length; i++)
    {
        Vector3 turn = default, shift = default, size = Vector3.One;
        foreach (var (name, phase) in clips)
        {
            var fresh = true;
            foreach (var t in asset.Clip(name)?.Tracks ?? [])
            {
                if (t.Joint != asset.Joints[i].Name) continue;
                if (fresh) { turn = shift = default; size = Vector3.One; fresh = false; }
                var v = AnimationClip.Sample(t.Keys, phase);
                var axis = (int)t.Channel % 3;
                if (t.Channel < AnimationClip.Channel.ShiftX) turn[axis] = v;
                else if (t.Channel < AnimationClip.Channel.SizeX) shift[axis] = v;
                else size[axis] = v;
            }
        }
        var joint = asset.Joints[i];
        model.Joints[i].LocalPosition = joint.Position + shift;
        model.Joints[i].LocalRotation = Angles.ToRotation(joint.Turn) * Angles.ToRotation(turn);
        model.Joints[i].LocalScale = size;
    }
}
Node[] heroes =
[
    Hero("mochi", 0, 0, 132, ("walk", .1f), ("swing", .5f)), Hero("crumb", 215, -40, 222, ("hit", .3f)), Hero("fizz", -430, -330, 118, ("walk", .3f), ("shoot", .35f)),
    Hero("plum", 480, 400, 222, ("cast", .4f)), Hero("pepper", 330, -400, 250, ("walk", .05f)), Hero("puff", -330, 140, 150, ("cast", .4f)),
    Hero("cocoa", 900, -140, 235, ("walk", .45f)), Hero("panda", 1120, 40, 195, ("walk", .3f)), Hero("jelly", -760, -450, 160, ("walk", .5f)), Hero("muffin", -62, 400, 190, ("walk", .2f)),
];
heroes[7].GetBelow<ModelRenderer>()!.Material.Alpha = 0.72f;
heroes[1].GetBelow<ModelRenderer>()!.Material.Set("flash", 0.16f);
foreach (var hero in heroes.Take(8))
    new Node("foot", hero) { LocalScale = new(1.38f) }.Add(new SpriteRenderer { Sprite = Fx("foot"), Facing = SpriteFacing.Ground, SortingLayer = SortingLayer.underole, Color = Color.Parse("#4FB4FF") });

var camera = new Node("camera") { LocalPosition = H + new Vector3(0, 1700, -1000) }.Add<Camera>();
camera.Node.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.Atan2(1700, 1000));
Console.WriteLine($"scene made at {clock.ElapsedMilliseconds} ms");
var frames = 0;
var painter = ground.Get<GroundPainter>()!;
var bench = args.Contains("bench");
var frame = new System.Diagnostics.Stopwatch();
var alloc = 0L;
window.Run(() =>
{
    if (!painter.IsDone) return true;
    if (frames == 5) { frame.Restart(); alloc = GC.GetAllocatedBytesForCurrentThread(); }
    if (frames == (bench ? 65 : 8))
    {
        Console.WriteLine($"{frame.Elapsed.TotalMilliseconds / (frames - 5):0.0} ms a frame, {window.Draws} draws, {(GC.GetAllocatedBytesForCurrentThread() - alloc) / (frames - 5)} bytes");
        window.SavePicture(args[0]);
    }
    return frames++ < (bench ? 66 : 9);
});
