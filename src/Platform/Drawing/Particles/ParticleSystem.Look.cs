/*
 * Turns the live particles, the first Count entries of _particles, into something to draw. Build
 * sends them to a FlatBatch, either as one ribbon or as sprites with optional tails and edges,
 * while PlaceModels, called from OnAfterFrame, hands matrices for whole models to the SceneView.
 * Ribbon is tested before Mode, so it also shows in None and beside the models of Mesh. Positions
 * and velocities are relative to the node when Local is set, so ToWorld and Direction convert them
 * before they are drawn.
 */
using System.Numerics;

namespace Skarn.Platform;

partial class ParticleSystem
{
    public Sprite? Sprite { get; set; }
    public ParticleMode Mode { get; set; }
    /// <summary>How long a stretched one is, in seconds of its flight.</summary>
    public float Stretch { get; set; } = 0.1f;
    public ModelAsset? Model { get; set; }
    /// <summary>A darker, larger copy below each: the cartoon edge. Its alpha is its strength, 0 for none.</summary>
    public Color EdgeColor { get; set; } = Platform.Color.Clear;
    /// <summary>How much larger, in world units.</summary>
    public float EdgeWidth { get; set; } = 6;

    /// <summary>Draws one ribbon through all particles, from the first to the last.</summary>
    public bool Ribbon { get; set; }
    /// <summary>A tail behind each, in seconds of its flight.</summary>
    public float TailTime { get; set; }
    public Gradient TailColor { get; set; } = Gradient.White;
    public Sprite? TailSprite { get; set; }

    Vector3[] _path = [];
    /// <summary>
    /// SceneView keeps this very list and reads it when the frame is drawn, so it must stay
    /// untouched from Draw until then; it is emptied only when the next matrices are gathered.
    /// </summary>
    readonly List<Matrix4x4> _places = [];

    void PlaceModels()
    {
        if (Mode != ParticleMode.Mesh || Model is null || Count == 0) return;
        _places.Clear();
        for (var i = 0; i < Count; i++)
        {
            ref var particle = ref _particles[i];
            // Scale comes first, then rotation, then translation: in another order the model would
            // be scaled or turned about the world's origin instead of its own.
            _places.Add(Matrix4x4.CreateScale(particle.Size * Growth.At(particle.Age))
                * Matrix4x4.CreateFromQuaternion(Angles.ToRotation(particle.Rotation)) * Matrix4x4.CreateTranslation(ToWorld(particle.Position)));
        }
        SceneView.Current.Draw(Model.StillMesh, ShownMaterial, _places, Node.Layer);
    }

    public override (Vector3 Center, float Radius) Bounds
    {
        get
        {
            // Without particles low and high would keep their extreme starting values, so an empty
            // system answers with its node's place and a radius of -1.
            if (Count == 0) return (Node.Position, -1);
            Vector3 low = new(float.MaxValue), high = new(float.MinValue);
            var size = 0f;
            for (var i = 0; i < Count; i++)
            {
                ref var particle = ref _particles[i];
                (low, high) = (Vector3.Min(low, particle.Position), Vector3.Max(high, particle.Position));
                // Room for the picture itself and for what trails along its flight: size 30 at
                // speed 100 with Stretch 0.1 and no tail needs 40.
                size = MathF.Max(size, particle.Size + particle.Velocity.Length() * MathF.Max(TailTime, Stretch));
            }
            var center = (low + high) / 2;
            var radius = (high - low).Length() / 2 + size;
            // The ball is measured in the node's space when Local, and the largest of the three
            // scales keeps it wide enough under uneven scaling.
            return Local ? (Node.ToWorld(center), radius * MathF.Max(Node.Scale.X, MathF.Max(Node.Scale.Y, Node.Scale.Z))) : (center, radius);
        }
    }

    protected internal override void Build(FlatBatch batch)
    {
        if (Ribbon) BuildRibbon(batch);
        else if (Mode is not (ParticleMode.None or ParticleMode.Mesh)) BuildSprites(batch);
    }

    void BuildSprites(FlatBatch batch)
    {
        // Tails go in first, then all edges, then all sprites, so that no edge lies over a
        // neighbour's sprite.
        if (TailTime > 0)
        {
            batch.Use(TailSprite, SharedMaterial);
            for (var i = 0; i < Count; i++) BuildTail(batch, _particles[i]);
        }
        batch.Use(Sprite, ShownMaterial);
        if (EdgeColor.A > 0)
            for (var i = 0; i < Count; i++) Build(batch, _particles[i], EdgeColor, EdgeWidth);
        for (var i = 0; i < Count; i++) Build(batch, _particles[i], Platform.Color.White, 0);
    }

    void Build(FlatBatch batch, in Particle particle, Color tint, float margin)
    {
        var age = particle.Age;
        var size = particle.Size * Growth.At(age) + margin;
        // A particle whose Growth has come down to 0 is left out here; otherwise its edge would
        // remain as a spot as large as the margin.
        if (size <= margin) return;
        var fading = Fading.At(age);
        // The edge has its own colour and only fades with the particle.
        var color = margin > 0 ? tint with { A = tint.A * particle.Color.A * fading.A } : particle.Color * fading;
        var position = ToWorld(particle.Position);
        switch (Mode)
        {
            case ParticleMode.Stretched:
                var flight = Direction(particle.Velocity) * Stretch;
                var length = flight.Length();
                // A particle that hardly moves has no direction to divide out, so it faces the
                // camera instead. Otherwise the picture is its flight plus its size long: 10 of
                // flight and size 30 reach 20 to either side of the position.
                if (length < 1e-3f) batch.Face(position, size, size, particle.Rotation.Z, color);
                else batch.Along(position - flight / length * (length + size) / 2, position + flight / length * (length + size) / 2, size, color, color);
                break;
            case ParticleMode.Horizontal:
                // Only the last angle counts when lying flat; a Local particle also turns with its
                // node's yaw.
                batch.Turned(position, new(90, particle.Rotation.Z + (Local ? Node.Yaw : 0), 0), size, color);
                break;
            case ParticleMode.Vertical:
                batch.Upright(position, size, color);
                break;
            case ParticleMode.World:
                batch.Turned(position, particle.Rotation, size, color);
                break;
            default:
                batch.Face(position, size, size, particle.Rotation.Z, color);
                break;
        }
    }

    void BuildTail(FlatBatch batch, in Particle particle)
    {
        var position = ToWorld(particle.Position);
        // The tail never reaches back further than the particle has lived: at 0.1 seconds of age a
        // TailTime of 0.5 counts as 0.1.
        var flown = MathF.Min(TailTime, particle.Lifetime - particle.Remaining);
        var back = Direction(particle.Velocity) * flown;
        // Tails of one unit or less are skipped. TailColor runs from 0 at the particle to 1 at the
        // far end.
        if (back.LengthSquared() > 1) batch.Along(position - back, position, particle.Size * Growth.At(particle.Age), TailColor.At(1), TailColor.At(0));
    }

    void BuildRibbon(FlatBatch batch)
    {
        if (Count < 2) return;
        // Made for MaxCount at once, so that it need not grow with each new particle; only the
        // first Count entries are filled and passed on.
        if (_path.Length < MaxCount) _path = new Vector3[MaxCount];
        for (var i = 0; i < Count; i++) _path[i] = ToWorld(_particles[i].Position);
        batch.Use(Sprite, ShownMaterial);
        // The strip follows the array's order, which Move keeps when particles die. Its two widths
        // are starting sizes, without Growth.
        batch.Strip(_path.AsSpan(0, Count), _particles[0].Size, _particles[Count - 1].Size, Fading);
    }

    Vector3 ToWorld(Vector3 point) => Local ? Node.ToWorld(point) : point;

    /// <summary>
    /// TransformNormal leaves out the node's translation: a velocity is turned and scaled, but not
    /// moved.
    /// </summary>
    Vector3 Direction(Vector3 velocity) => Local ? Vector3.TransformNormal(velocity, Node.Matrix) : velocity;
}
