using System.Numerics;
using Skarn.Platform;
using Rect = Skarn.Platform.Rect;

namespace Skarn.Client.Tests;

public sealed class TrainControlTests : IDisposable
{
    readonly TestClient _client = new();
    readonly PlayerController _hero;
    readonly Node _button;
    readonly Node _knob;

    public TrainControlTests()
    {
        var camera = new Node("camera") { LocalAngles = new(60, 0, 0), Position = new(0, 1700, -1000) };
        camera.Add<Camera>();
        camera.Add<TrainCamera>();
        new Node("managers").Add<EnemyManager>();

        var hero = new Node("hero");
        _hero = hero.Add<PlayerController>();
        hero.Add<PlayerInputHandler>();

        var canvas = new Node("canvas");
        canvas.Add<Canvas>();
        _button = new Node("stick", canvas);
        _button.Add(new Rect { sizeDelta = new(200, 200) });
        _button.Add<Image>();
        _knob = new Node("knob", _button);
        _button.Add(new Rocker { target = _knob.Add<Rect>() });
    }

    public void Dispose() => _client.Dispose();

    void Bind()
    {
        foreach (var binding in _button.GetAllBelow<IBindPlayerData>()) binding.BindPlayer(_hero);
        _client.Step(0.04f);
    }

    Vector3 Velocity => _hero.Get<Body>()!.Velocity;

    void Pull(float x, float y) => InputFeed.MouseMove(_button.Get<Rect>()!.ToScreen(new(x, y)));

    [Fact]
    public void A_stick_moves_the_hero_as_the_camera_sees_it_and_he_glides_a_little_when_it_is_let_go()
    {
        _button.Add<BindRockerToPlayerMoveInput>();
        Bind();

        InputFeed.MouseDown(_button.Get<Rect>()!.screenCenter);
        _client.Step();
        Pull(0, 400);
        _client.Step(0.04f);
        Assert.InRange(Vector3.Distance(new(0, 0, 200), Velocity), 0, 0.1f);
        Assert.Equal(100, _knob.Get<Rect>()!.anchoredPosition.Y, 0.1f);
        Assert.Equal(0, _hero.Node.Yaw, 0.1f);

        InputFeed.MouseUp(_button.Get<Rect>()!.ToScreen(new(0, 400)));
        var frames = 0;
        for (_client.Step(); Velocity != Vector3.Zero; _client.Step()) frames++;
        Assert.InRange(frames, 15, 21);
    }

    [Fact]
    public void Keys_pull_the_stick_and_leave_it_at_once()
    {
        _button.Add<SimulateRocker>();
        _button.Add<BindRockerToPlayerMoveInput>();
        Bind();

        InputFeed.KeyDown(Key.D);
        _client.Step(0.04f);
        Assert.InRange(Vector3.Distance(new(200, 0, 0), Velocity), 0, 0.1f);
        InputFeed.KeyUp(Key.D);
        _client.Step(0.04f);
        Assert.Equal(Vector3.Zero, Velocity);
    }

    /// <summary>Notes where the hero looks when he uses the skill.</summary>
    sealed class LookNote : EffectBase
    {
        public readonly List<int> Yaws = [];

        public override void OnActive(PlayerController source) => Yaws.Add((int)MathF.Round(source.Node.Yaw));
    }

    [Fact]
    public void A_tapped_skill_finds_its_foe_and_a_pulled_one_goes_where_it_is_pulled_though_the_hero_runs_elsewhere()
    {
        var shot = new Node("shot", _hero.Node);
        var looks = shot.Add<LookNote>();
        _hero.skills.Add(shot.Add(new Skill { cooldown = 0 }));
        _button.Add<BindRockerToPlayerAimInput>();
        _button.Add(new SkillAim { skillId = "shot" });
        _button.Add<BindStartAimOnPointerDown>();
        var foe = new Node("foe") { Position = new(-800, 0, 0) };
        foe.Add<PlayerController>();
        foe.Add<EnemyController>();
        Bind();
        _hero.OnMove(Vector3.UnitZ);

        _client.Tap(_button);

        InputFeed.MouseDown(_button.Get<Rect>()!.screenCenter);
        _client.Step();
        Pull(300, 0);
        _client.Step(0.04f);
        InputFeed.MouseUp(_button.Get<Rect>()!.ToScreen(new(300, 0)));
        _client.Step();

        Assert.Equal([-90, 90], looks.Yaws);
        _client.Step(0.1f);
        Assert.Equal(0, _hero.Node.Yaw, 0.1f);
    }

    [Fact]
    public void A_sign_points_at_the_place_to_go_to_only_while_it_is_out_of_sight()
    {
        new Node("tasks").Add<ObjectiveManager>();
        var place = new Node("place");
        place.Add<Objective>();
        place.Add<ObjectiveReachPoint>();
        var sign = new Node("sign", _button.Parent);
        sign.Add(new Rect { sizeDelta = new(50, 50) });
        _button.Add(new BindPlaceToUI { indicator = sign.Add<IndicatorUI>() });
        Bind();
        Assert.False(sign.Active);

        place.Position = new(9000, 0, 0);
        _client.Step();
        Assert.True(sign.Active);

        place.Get<Objective>()!.Complete();
        _client.Step();
        Assert.False(sign.Active);
    }
}
