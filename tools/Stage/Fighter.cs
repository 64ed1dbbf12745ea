using System.Numerics;

namespace Skarn.Stage;

/// <summary>A hero that walks where it is told and strikes.</summary>
class Fighter : Component
{
    const float Speed = 260, TurnSpeed = 12;
    /// <summary>When in its clip the blow lands.</summary>
    const float HitTime = 0.25f;
    /// <summary>The animator's layer in which it strikes.</summary>
    const int Action = 1;

    Animator _animator = null!;
    ParticleSystem? _dust;

    /// <summary>Effects by name.</summary>
    public required Func<string, Template> Effect { get; init; }

    protected override void OnCreated()
    {
        _animator = Node.GetBelow<Animator>()!;
        _dust = Node.Find("dust")?.Get<ParticleSystem>();
    }

    /// <summary>None stands still. Strong ways are no faster.</summary>
    protected void Walk(Vector3 way)
    {
        var walks = way.LengthSquared() > 0.01f;
        _animator.SetFloat("Speed", walks ? 1 : 0);
        if (_dust is not null) _dust.Emission = walks;
        if (!walks) return;
        way = Vector3.Normalize(way);
        Node.Position += way * Speed * Time.Delta;
        var wanted = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(way.X, way.Z));
        Node.Rotation = Quaternion.Slerp(Node.Rotation, wanted, MathF.Min(1, TurnSpeed * Time.Delta));
    }

    protected void Strike()
    {
        if (_animator.StateOf(Action).Name != "none") return;
        _animator.SetTrigger("Attack");
        StartRoutine(Land());
    }

    Steps Land()
    {
        yield return Wait.Seconds(HitTime);
        Show("swing", new(0, 58, 0));
        Show("hit", new(0, 70, 110));
    }

    void Show(string effect, Vector3 place)
    {
        var node = Effect(effect).Clone(Node.ToWorld(place), Node.Rotation);
        GameLoop.Current.Routines.Start(DestroyLater(node));
    }

    static Steps DestroyLater(Node node)
    {
        yield return Wait.Seconds(1);
        node.Destroy();
    }
}
