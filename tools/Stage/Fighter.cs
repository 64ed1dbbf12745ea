using System.Numerics;

namespace Skarn.Stage;

/// <summary>A hero that walks where it is told and strikes.</summary>
class Fighter : Component
{
    const float Speed = 260, TurnSpeed = 12, StepTime = 0.27f;
    /// <summary>When in its clip the blow lands.</summary>
    const float HitTime = 0.25f;
    /// <summary>The animator's layer in which it strikes.</summary>
    const int Action = 1;

    Animator _animator = null!;
    SoundSource _voice = null!;
    ParticleSystem? _dust;
    float _untilStep;

    public required StageScene Stage { get; init; }

    protected override void OnCreated()
    {
        _animator = Node.GetBelow<Animator>()!;
        _dust = Node.Find("dust")?.Get<ParticleSystem>();
        // The camera hears, from high above.
        _voice = Node.Add(new SoundSource { Output = Stage.Mixer.FindGroup("SFX/Effect"), SpatialBlend = 1, MinDistance = 2100, MaxDistance = 3600 });
    }

    /// <summary>None stands still. Strong ways are no faster.</summary>
    protected void Walk(Vector3 way)
    {
        var walks = way.LengthSquared() > 0.01f;
        _animator.SetFloat("Speed", walks ? 1 : 0);
        if (_dust is not null) _dust.Emission = walks;
        if (!walks) return;
        way = Vector3.Normalize(way);
        Node.Position = Stage.Walls.Push(Node.Position + way * Speed * Time.Delta);
        var wanted = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(way.X, way.Z));
        Node.Rotation = Quaternion.Slerp(Node.Rotation, wanted, MathF.Min(1, TurnSpeed * Time.Delta));

        _untilStep -= Time.Delta;
        if (_untilStep > 0) return;
        _untilStep = StepTime;
        Say("step");
    }

    public void Strike()
    {
        if (_animator.StateOf(Action).Name != "none") return;
        _animator.SetTrigger("Attack");
        Say("swing");
        StartRoutine(Land());
    }

    Steps Land()
    {
        yield return Wait.Seconds(HitTime);
        Say("hit");
        Show("swing", new(0, 58, 0));
        Show("hit", new(0, 70, 110));
    }

    void Say(string sound) => _voice.PlayOnce(Stage.Take<SoundClip>($"sounds:{sound}"));

    void Show(string effect, Vector3 place) => Stage.Take<Template>($"effects:{effect}").Clone(Node.ToWorld(place), Node.Rotation).Destroy(1);
}
