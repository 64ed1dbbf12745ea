/*
 * Checks which passes the scene painter makes and in what order, without a graphics card. The
 * tests fill the current scene, and Draw paints it into a recording graphics and returns the log:
 * a heading for each target, then indented lines for what is drawn into it, with "x3" for three
 * things in one draw. Models are named so that they can be told apart in the log. Scene and
 * quality are shared state, so quality is set to Good before and after each test.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Skarn.Platform.Tests;

public sealed class PaintingTests : IDisposable
{
    readonly TestLoop _loop = new();
    readonly RecordingGraphics _graphics = new();
    readonly ScenePainter _painter;

    public PaintingTests()
    {
        _painter = new(_graphics);
        Screen.Quality = DrawQuality.Good;
    }

    public void Dispose()
    {
        Screen.Quality = DrawQuality.Good;
        _loop.Dispose();
    }

    static ModelAsset Model(string name) => Recipe.Read(name, "color c #FFFFFF\njoint a\n  ball c r=30\n  joint head\n    ball c r=20").Build(name);

    static ModelRenderer Add(ModelAsset model, float x = 0, bool still = false, Layer layer = Layer.Default) =>
        new Node { LocalPosition = new(x, 0, 100), Layer = layer }.Add(new ModelRenderer { Model = model, Still = still });

    static Camera AddCamera(int depth = 0) => new Node { LocalPosition = new(0, 0, -500) }.Add(new Camera { HalfHeight = 500, Depth = depth });

    string[] Draw()
    {
        // Take also empties the log, so each call returns the lines of its own frame and not those
        // of earlier ones.
        _painter.Draw(SceneView.Current);
        return _graphics.Take();
    }

    /// <summary>
    /// A canvas whose order is also its number of rectangles, so the log line "canvas of 2" tells
    /// which one was drawn. With World it stands in the scene, with Camera it lies over the
    /// finished picture.
    /// </summary>
    sealed class Sign(int order) : ICanvas
    {
        public Camera? Camera { get; init; }
        public Matrix4x4? World { get; init; }
        public Layer Layer => Layer.Default;
        public SortingLayer SortingLayer => SortingLayer.Default;
        public int SortingOrder => order;
        public DrawList2D List { get; } = new();

        public Sign Show()
        {
            for (var i = 0; i < order; i++) List.Quad(new Texture(1, 1), new Area(), new Area(), 0);
            SceneView.Current.Canvases.Add(this);
            return this;
        }
    }

    [Fact]
    public void A_battle_is_drawn_from_the_ground_up()
    {
        var camera = AddCamera();
        new Node().Add(new GroundRenderer { Picture = new(8, 8) { Name = "ground" } });
        var wall = Model("wall");
        // Three still things with one model must end up in one draw, "toon wall x3". Their shadows
        // are missing from the expected second frame because the first has gathered them.
        for (var i = 0; i < 3; i++) Add(wall, i * 100, still: true);
        Add(Model("hero")).Joint("head");
        // An alpha below 1 moves the figure behind the solid ones. Its depth is drawn before its
        // colour, so that of its overlapping surfaces the nearest one shows.
        Add(Model("hidden")).Material.Alpha = 0.7f;
        new Node().Add(new SpriteRenderer { SortingLayer = SortingLayer.Ground, Facing = SpriteFacing.Camera });
        var effect = new Node { LocalPosition = new(0, 0, 50) }.Add(new SpriteRenderer { Facing = SpriteFacing.Camera });
        new Sign(1) { World = Matrix4x4.Identity }.Show();
        // Shown in the order 3, 2 but expected as 2, 3: SortingOrder decides, not the order of
        // arrival.
        new Sign(3) { Camera = camera }.Show();
        new Sign(2) { Camera = camera }.Show();
        Draw();                                                     // the first frame also gathers the shadows of still things

        Assert.Equal(
        [
            "lent cleared:", "  shadow hero far", "  shadow hidden",
            "lent:", "  blur x2", "lent:", "  blur x2",         // only where figures cast shadows
            "window cleared smooth:",
            "  ground x1",
            "  cover x1",
            "  toon hero", "  toon wall x3",
            "  line hero", "  line wall x3",
            "  depth of toon hidden", "  depth of line hidden", "  toon hidden", "  line hidden",
            "  flat x1", "  canvas of 1",
            "window:", "  canvas of 2", "  canvas of 3",
        ], Sorted(Draw()));
        Assert.True(effect.Seen);
    }

    /// <summary>Which of two meshes comes first within a pass does not matter.</summary>
    static IEnumerable<string> Sorted(string[] log)
    {
        // One pass over neighbours is enough, as a hero has at most one other mesh before it in a
        // pass: "toon wall x3", "toon hero" change places. The first word is tested before the
        // second is read, because headings such as "lent:" have just one word. The array is
        // changed in place.
        for (var i = 1; i < log.Length; i++)
        {
            var (former, next) = (log[i - 1].Split(' ', StringSplitOptions.RemoveEmptyEntries), log[i].Split(' ', StringSplitOptions.RemoveEmptyEntries));
            if (former[0] == next[0] && former[0] is "toon" or "line" or "shadow" && former[1] is "wall" or "hidden" && next[1] == "hero") (log[i - 1], log[i]) = (log[i], log[i - 1]);
        }
        return log;
    }

    [Fact]
    public void Low_quality_saves_smooth_edges_and_shadow_pictures()
    {
        AddCamera();
        new Node().Add(new GroundRenderer { Picture = new(8, 8) });
        Add(Model("hero"));
        Draw();
        Screen.Quality = DrawQuality.Low;

        // Without shadow passes there is no lent target left, and one flat draw appears under the
        // figures although the scene has no sprite. "smooth" is gone from the heading as well.
        Assert.Equal(["window cleared:", "  ground x1", "  flat x1", "  toon hero", "  line hero"], Draw());
    }

    [Fact]
    public void Cameras_draw_by_depth_what_their_layers_hold_and_what_lies_before_them()
    {
        // This camera has no clear colour, so it draws over the picture of the camera with depth 1
        // and must not wipe it. Its heading is therefore "window smooth:" without "cleared".
        var show = AddCamera(depth: 2);
        (show.Layers, show.ClearColor) = (LayerMask.Of(Layer.Show), null);
        AddCamera(depth: 1).Layers = LayerMask.All.Without(Layer.Show);
        var map = AddCamera(depth: 3);
        (map.Target, map.Layers) = (new Texture(64, 64) { Name = "map" }, LayerMask.Of(Layer.Map));
        Add(Model("scene"));
        // With a half height of 500 the view is far narrower than 3000 to the side, so this model
        // must not show up in the log.
        Add(Model("far away"), x: 3000);
        Add(Model("show"), layer: Layer.Show);
        Add(Model("mark"), layer: Layer.Map);

        string[] expected = ["window cleared smooth:", "  toon scene", "  toon mark", "window smooth:", "  toon show", "map cleared:", "  toon mark"];
        // Both sides are sorted, so this compares which lines appear and how often. Outline lines
        // are left out.
        Assert.Equal(expected.Order(), Draw().Where(line => !line.Contains("line")).Order());

        // What it would paint over is not drawn at all.
        show.ClearColor = Color.Black;
        Assert.DoesNotContain("  toon scene", Draw());
    }

    [Fact]
    public void Sky_lies_behind_everything()
    {
        AddCamera();
        Add(Model("scene"));
        SceneView.Current.Skybox = new();
        Assert.Equal(["window cleared smooth:", "  sky", "  toon scene"], Draw()[..3]);
    }

    [Fact]
    public void Image_passes_hand_the_picture_on_and_the_last_one_fills_the_window()
    {
        var camera = AddCamera();
        var hero = Add(Model("hero"));
        var silhouette = new Material { Shader = Shader.ForFigures("silhouette", "void main() { color = vec4(1.0); }") };
        camera.FiguresDrawn += painter => painter.DrawFigures([hero], silhouette);
        camera.ImagePasses.Add((painter, from, to) => painter.Copy(from, to, new() { Shader = Shader.ForPictures("first", "") }));
        camera.ImagePasses.Add((painter, from, to) => painter.Copy(from, to, new() { Shader = Shader.ForPictures("second", "") }));

        // The passes read the picture as a texture, so the scene goes into a lent target first.
        // The first pass copies to a second lent one, and the last to the window. FiguresDrawn
        // comes before both, so the silhouette passes through them too.
        Assert.Equal(["lent cleared smooth:", "  toon hero", "  line hero", "  silhouette hero", "lent:", "  first", "window:", "  second"], Draw());
    }

    /// <summary>A minimised window draws nothing: its first picture would show all of them at once.</summary>
    [Fact]
    public void What_was_shown_for_frames_that_nobody_drew_is_gone()
    {
        AddCamera();
        var candy = Model("candy").StillMesh;
        for (var frame = 0; frame < 3; frame++)
        {
            SceneView.Current.Draw(candy, Material.Prop, [Matrix4x4.CreateTranslation(0, 0, 100)]);
            if (frame < 2) _loop.Step();
        }
        // Contains compares whole lines, so requests piled up over three frames would appear as
        // "toon candy x3" and fail.
        Assert.Contains("  toon candy", Draw());
    }

    [Fact]
    public void A_hit_hero_flashes_alone()
    {
        AddCamera();
        var model = Model("hero");
        Add(model);
        var hit = Add(model, x: 100);

        Assert.Contains("  toon hero x2", Draw());
        // Setting a value on one renderer's material must leave the other as it was. The two can
        // then no longer share a draw, so "x2" becomes two lines.
        hit.Material.Set("flash", 0.5f);
        hit.Material.Set("own value", 3);
        Assert.Equal(2, Draw().Count(line => line == "  toon hero"));
        Assert.Equal(3, _graphics.Values["own value"].X);

        hit.Node.Active = false;
        Draw();
        // The hero that is left has never set "flash", so the painter must write 0 again and not
        // leave the 0.5 of the earlier draw in the shader.
        Assert.Equal(0, _graphics.Values["flash"].X);
    }

    [Fact]
    public void Flat_things_share_a_draw_until_the_texture_changes_and_keep_their_order()
    {
        AddCamera();
        Sprite first = Sprite(), second = Sprite();
        // The sprites are added out of order. Sorted, the textures run first, first, second,
        // second, first, which gives draws of 2, 2 and 1. Joining the last with the first two
        // would break the order.
        foreach (var (sprite, order) in new[] { (second, 2), (first, 0), (first, 1), (second, 3), (first, 4) })
            new Node { LocalPosition = new(order * 10, 0, 0) }.Add(new SpriteRenderer { Sprite = sprite, SortingOrder = order });

        Assert.Equal(["window cleared smooth:", "  flat x2", "  flat x2", "  flat x1"], Draw());

        static Sprite Sprite() => new() { Texture = new(1, 1), Source = new(0, 0, 1, 1), Size = new(10) };
    }

    [Fact]
    public void A_joint_carries_what_hangs_on_it_also_in_a_clone()
    {
        var hero = Add(Model("hero"), x: 200);
        var lamp = new Node("lamp", hero.Joint("head"));

        // The clone needs joints of its own: moving its head by 50 must lift its lamp and leave
        // the first lamp at (200, 0, 100).
        var copy = hero.Node.Clone();
        copy.LocalPosition = Vector3.Zero;
        var head = copy.Get<ModelRenderer>()!.Joint("head")!;
        head.LocalPosition = new(0, 50, 0);

        Assert.Equal(new Vector3(200, 0, 100), lamp.Position);
        Assert.Equal(new Vector3(0, 50, 0), copy.Find("lamp")!.Position);
        // One child means that the clone took over the copied joints and did not build a second
        // set beside them.
        Assert.Single(copy.Children);

        // Another model takes over the joints that it knows, and what hangs on them.
        copy.Get<ModelRenderer>()!.Model = Model("other");
        Assert.Same(head, copy.Get<ModelRenderer>()!.Joint("head"));
    }

    [Fact]
    public void A_ground_that_was_drawn_is_not_kept_for_the_next_scene()
    {
        AddCamera();
        Show();
        GameLoop.Current.ClearScene();
        AddCamera();
        Draw();
        GC.Collect();
        Assert.DoesNotContain(_graphics.Targets, static target => target.Target is Texture { Name: "shaded ground" });

        // Kept out of line so that no local or temporary of the test method still refers to the
        // ground when the collector runs.
        [MethodImpl(MethodImplOptions.NoInlining)]
        void Show()
        {
            new Node().Add(new GroundRenderer { Picture = new(8, 8) });
            new Node().Add(new SpriteRenderer { SortingLayer = SortingLayer.Ground, Facing = SpriteFacing.Camera });
            Assert.Contains("  cover x1", Draw());
            Assert.Contains(_graphics.Targets, static target => target.Target is Texture { Name: "shaded ground" });
        }
    }
}
