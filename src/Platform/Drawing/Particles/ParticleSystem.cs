using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Platform;

/// <summary>
/// Many small pictures that fly and fade. It emits by itself while it plays, or one by one when told to; others may steer its
/// particles by reading and writing them back.
/// </summary>
public sealed partial class ParticleSystem : FlatRenderer
{
    Particle[] _particles = [];
    float _owed;
    uint _nextSeed;
    bool _emitting;

    // ---- the cycle

    /// <summary>Seconds of emission; then it ends, or starts again.</summary>
    public float Duration { get; set; } = 1;
    public bool Loop { get; set; } = true;
    public bool PlayOnStart { get; set; } = true;
    public ParticleStopAction StopAction { get; set; }
    public int MaxCount { get; set; } = 100;
    /// <summary>Particles move with the node.</summary>
    public bool Local { get; set; }

    // ---- what it emits by itself

    /// <summary>Off: only by <see cref="Emit(int)"/>.</summary>
    public bool Emission { get; set; } = true;
    /// <summary>Particles each second.</summary>
    public float Rate { get; set; } = 10;
    public ParticleBurst[] Bursts { get; set; } = [];
    public ParticleShape Shape { get; set; } = ParticleShape.Cone;
    /// <summary>Half the opening of a cone, in degrees.</summary>
    public float Spread { get; set; } = 25;
    /// <summary>How far from the middle they start.</summary>
    public float Radius { get; set; }

    // ---- how a particle starts, over the cycle

    public Amount Lifetime { get; set; } = 1;
    public Amount Speed { get; set; } = 100;
    public Amount Size { get; set; } = 30;
    public Amount Angle { get; set; } = 0;
    public Gradient Color { get; set; } = Gradient.White;

    // ---- how it goes on, over its life

    public Amount Growth { get; set; } = 1;
    public Gradient Fading { get; set; } = Gradient.White;
    /// <summary>Degrees each second.</summary>
    public Amount Spin { get; set; } = 0;
    /// <summary>Share of its first speed.</summary>
    public Amount Slowing { get; set; } = 1;

    [JsonIgnore]
    public int Count { get; private set; }
    public bool IsPlaying { get; private set; }
    /// <summary>Seconds since it began to play.</summary>
    [JsonIgnore]
    public float Time { get; set; }

    /// <summary>Starts a new cycle; live particles stay.</summary>
    public void Play()
    {
        IsPlaying = _emitting = true;
        Time = _owed = 0;
    }

    /// <summary>Ends the emission; what lives may die in its own time.</summary>
    public void Stop() => _emitting = false;

    public void Clear() => Count = 0;

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        if (PlayOnStart) Play();
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Clear();
        IsPlaying = _emitting = false;
    }

    protected internal override void OnFrame()
    {
        var delta = Platform.Time.Delta;
        Move(delta);
        if (!IsPlaying) return;
        var from = Time;
        Time += delta;
        if (_emitting) Emit(from, Time);
        if (!Loop && Time >= Duration) _emitting = false;
        if (_emitting || Count > 0) return;
        IsPlaying = false;
        if (StopAction == ParticleStopAction.Deactivate) Node.Active = false;
    }

    protected internal override void OnAfterFrame() => PlaceModels();

    void Move(float delta)
    {
        for (var i = Count - 1; i >= 0; i--)
        {
            ref var particle = ref _particles[i];
            particle.Remaining -= delta;
            if (particle.Remaining <= 0)
            {
                // The others keep their order, in which they are drawn and read.
                Array.Copy(_particles, i + 1, _particles, i, --Count - i);
                continue;
            }
            particle.Position += particle.Velocity * (delta * Slowing.At(particle.Age));
            particle.Rotation.Z += Spin.At(particle.Age, Chance(particle.Seed, 3)) * delta;
        }
    }

    /// <summary>Everything that is due from one time since the start up to another.</summary>
    void Emit(float from, float to)
    {
        if (!Emission) return;
        _owed += Rate * MathF.Max(0, (Loop ? to : MathF.Min(to, Duration)) - from);
        var due = (int)_owed;
        _owed -= due;
        foreach (var burst in Bursts)
        {
            var times = Loop && Duration > 0 ? Cycles(to - burst.Time) - Cycles(from - burst.Time) : from <= burst.Time && burst.Time < to ? 1 : 0;
            for (; times > 0; times--) due += (int)burst.Count.At(0, Chance(_nextSeed, 4));
        }
        Emit(due);
    }

    /// <summary>How often something that comes once a cycle has come before a time.</summary>
    int Cycles(float time) => Math.Max(0, (int)MathF.Ceiling(time / Duration));

    /// <summary>Some at once, as the settings say.</summary>
    public void Emit(int count)
    {
        for (var i = 0; i < count; i++) Emit(default(ParticleStart));
    }

    /// <summary>One with some things given. Beyond <see cref="MaxCount"/> nothing happens.</summary>
    public void Emit(in ParticleStart start)
    {
        if (Count >= MaxCount) return;
        if (_particles.Length < MaxCount) Array.Resize(ref _particles, MaxCount);
        var seed = start.Seed ?? _nextSeed++;
        var time = Duration > 0 ? Time % Duration / Duration : 0;
        var (offset, direction) = Place(seed);
        if (!Local)
        {
            offset = Node.ToWorld(offset);
            direction = Vector3.Transform(direction, Node.Rotation);
        }
        var lifetime = start.Lifetime ?? Lifetime.At(time, Chance(seed, 0));
        _particles[Count++] = new()
        {
            Position = start.Position ?? offset,
            Velocity = start.Velocity ?? direction * Speed.At(time, Chance(seed, 1)),
            Rotation = start.Rotation ?? new(0, 0, Angle.At(time, Chance(seed, 5))),
            Size = start.Size ?? Size.At(time, Chance(seed, 2)),
            Color = start.Color ?? Color.At(time),
            Lifetime = lifetime,
            Remaining = lifetime,
            Seed = seed,
        };
    }

    (Vector3 Offset, Vector3 Direction) Place(uint seed)
    {
        float around = Chance(seed, 6) * MathF.Tau, opening = Chance(seed, 7), far = MathF.Sqrt(Chance(seed, 8)) * Radius;
        Vector3 side = new(MathF.Cos(around), MathF.Sin(around), 0);
        switch (Shape)
        {
            case ParticleShape.Cone:
                var (sine, cosine) = MathF.SinCos(MathF.Sqrt(opening) * Spread * MathF.PI / 180);
                return (side * far, side * sine + Vector3.UnitZ * cosine);
            case ParticleShape.Ball:
                var up = opening * 2 - 1;
                var direction = side * MathF.Sqrt(1 - up * up) + Vector3.UnitZ * up;
                return (direction * far, direction);
            case ParticleShape.Circle:
                side = new(side.X, 0, side.Y);
                return (side * far, side);
            default:
                return (Vector3.Zero, Vector3.UnitZ);
        }
    }

    /// <summary>From 0 to 1, always the same for one seed and use.</summary>
    static float Chance(uint seed, uint use)
    {
        var mixed = (seed * 8 + use + 1) * 0x9E3779B1;
        mixed = (mixed ^ mixed >> 15) * 0x85EBCA77;
        mixed = (mixed ^ mixed >> 13) * 0xC2B2AE3D;
        return (mixed ^ mixed >> 16) / (float)uint.MaxValue;
    }

    /// <summary>Copies the live particles into a buffer and answers with their number.</summary>
    public int Read(Span<Particle> particles)
    {
        var count = Math.Min(Count, particles.Length);
        _particles.AsSpan(0, count).CopyTo(particles);
        return count;
    }

    /// <summary>Takes these in place of all live ones; those without time left go.</summary>
    public void Write(ReadOnlySpan<Particle> particles)
    {
        Count = 0;
        if (_particles.Length < MaxCount) Array.Resize(ref _particles, MaxCount);
        foreach (var particle in particles)
            if (particle.Remaining > 0 && Count < MaxCount) _particles[Count++] = particle;
    }
}
