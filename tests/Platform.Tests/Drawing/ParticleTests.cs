/*
 * Checks particle systems by stepping the loop in tenths of a second and then reading counts,
 * positions and bounds. Add places each system at x = 100, so a place taken from the node can be
 * told from one given in the world.
 */
using System.Numerics;

namespace Skarn.Platform.Tests;

public sealed class ParticleTests : IDisposable
{
    readonly TestLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    static ParticleSystem Add(ParticleSystem system) => new Node { LocalPosition = new(100, 0, 0) }.Add(system);

    static void Step(int frames)
    {
        for (var i = 0; i < frames; i++) GameLoop.Current.Step(0.1f);
    }

    [Fact]
    public void A_particle_flies_as_it_was_told_and_its_owner_finds_it_by_its_tag()
    {
        var system = Add(new() { Emission = false, MaxCount = 2, Lifetime = 5 });
        system.Emit(new ParticleStart(Position: new(0, 10, 0), Velocity: new(100, 0, 0), Lifetime: 1, Seed: 7));
        system.Emit(new ParticleStart(Seed: 8));
        system.Emit(new ParticleStart(Seed: 9));                    // one more than there is room for
        Step(5);

        var live = new Particle[4];
        Assert.Equal(2, system.Read(live));
        Assert.Equal([7u, 8u], live[..2].Select(particle => particle.Seed));
        // Five steps are 0.5 s: x = 0 + 100 * 0.5 = 50, and 1 - 0.5 = 0.5 s remain. The node's 100
        // is not added to a given position.
        Assert.Equal((new Vector3(50, 10, 0), 0.5f), (Round(live[0].Position), MathF.Round(live[0].Remaining, 3)));
        // A start without a lifetime takes that of the system.
        Assert.Equal(5, live[1].Lifetime);

        // Steered and killed by writing back.
        live[0].Velocity = new(0, 0, 200);
        live[1].Remaining = 0;
        system.Write(live.AsSpan(0, 2));
        Step(1);
        Assert.Equal(1, system.Read(live));
        Assert.Equal(new Vector3(50, 10, 20), Round(live[0].Position));
        // The particle has lived 0.6 s of its 1 s, so another 0.5 s ends it.
        Step(5);
        Assert.Equal(0, system.Count);

        static Vector3 Round(Vector3 point) => new(MathF.Round(point.X, 2), MathF.Round(point.Y, 2), MathF.Round(point.Z, 2));
    }

    [Theory]
    [InlineData(false, 3)]
    [InlineData(true, 9)]
    public void Bursts_come_once_a_cycle(bool loop, int expected)
    {
        // Particles live 10 s, so the count is the sum of the bursts. At 1.4 s the looping system
        // is in its third cycle and past both bursts there: 3 * (2 + 1) = 9.
        var system = Add(new() { Rate = 0, Duration = 0.5f, Loop = loop, Lifetime = 10, Bursts = [new() { Time = 0, Count = 2 }, new() { Time = 0.25f, Count = 1 }] });

        Step(14);                                                   // two cycles and four fifths

        Assert.Equal(expected, system.Count);
    }

    [Fact]
    public void A_spent_effect_goes_home_and_can_be_used_again()
    {
        var system = Add(new() { Loop = false, Duration = 0.2f, Rate = 50, Lifetime = 0.3f, StopAction = ParticleStopAction.Deactivate });

        Step(3);
        Assert.True(system.Count > 0 && system.Node.Active);
        Step(4);
        // Emission ends at 0.2 s and the last particle dies by 0.5 s, so after 0.7 s the node must
        // have switched itself off.
        Assert.False(system.Node.Active);

        system.Node.Active = true;
        Step(1);
        Assert.True(system.Count > 0);
    }

    [Theory]
    [InlineData(true, 300)]
    [InlineData(false, 100)]
    public void Only_local_particles_move_with_their_node(bool local, float x)
    {
        var system = Add(new() { Emission = false, Local = local, Shape = ParticleShape.Point, Speed = 0 });
        system.Emit(1);

        system.Node.LocalPosition = new(300, 0, 0);

        // The particle was born at x = 100. A local one goes with the node to 300, another stays,
        // and the bounds must tell so without a step in between.
        Assert.Equal(x, system.Bounds.Center.X);
    }

    /// <summary>
    /// A range such as "10~20" answers with its middle when asked for a time alone. Keys are joined
    /// by straight lines: 0.25 is halfway from 0 to 10, so 5.
    /// </summary>
    [Theory]
    [InlineData("12", 0.3f, 12)]
    [InlineData("10~20", 0.3f, 15)]
    [InlineData("0:0 0.5:10 1:0", 0.25f, 5)]
    [InlineData("0:0 0.5:10 1:0", 0.75f, 5)]
    public void Amounts_are_written_as_one_text(string text, float time, float expected) =>
        Assert.Equal(expected, Amount.Parse(text, null).At(time), 3);
}
