/*
 * Plays five battles of different modes and scenes one after another in one room and compares the
 * frame digests of each later one with those of the same battle played alone. The lone battle runs
 * through PlayAlone in a FreshProgram, a load context with its own copies of the Skarn assemblies
 * and so its own statics. A digest that differs means that something outlived an earlier battle.
 */
using System.Reflection;
using System.Runtime.Loader;
using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Client.Tests;

public sealed class BattleModeTests
{
    /// <summary>The whole game once more, with nothing in its memory.</summary>
    sealed class FreshProgram() : AssemblyLoadContext("fresh")
    {
        protected override Assembly? Load(AssemblyName name)
        {
            // Null leaves the name to the default context, so the framework and the test library
            // stay shared.
            var path = Path.Combine(AppContext.BaseDirectory, name.Name + ".dll");
            return name.Name!.StartsWith("Skarn.") && File.Exists(path) ? LoadFromAssemblyPath(path) : null;
        }

        public static string Play(int battle)
        {
            var program = new FreshProgram();
            var tests = program.LoadFromAssemblyName(typeof(BattleModeTests).Assembly.GetName());
            // Looked up by name, as the type in the other context is a different one; an int goes
            // in and a string comes out, which both contexts share.
            var play = tests.GetType(typeof(BattleModeTests).FullName!)!.GetMethod(nameof(PlayAlone))!;
            return (string)play.Invoke(null, [battle])!;
        }
    }

    static readonly (BattleType Mode, string Scene)[] Battles =
    [
        (BattleType.VantriEscape, "Isle"),
        (BattleType.Vantri, "Isle"),
        (BattleType.VantriCamp, "Cave"),
        (BattleType.VantriDouble, "Isle"),
        (BattleType.Vantri, "Cave"),
    ];

    /// <summary>What one player remembers of earlier battles would part him from all others.</summary>
    [Fact]
    public void A_battle_is_the_same_whatever_was_played_before()
    {
        using var room = new BattleRoom(new());
        var digests = Battles.Select(battle => Play(room, battle.Mode, battle.Scene)).ToArray();

        // Equal digests would mean that mode and scene had no effect.
        Assert.Equal(Battles.Length, digests.Distinct().Count());
        // Battle 0 had none before it, so the comparison starts at 1.
        for (var i = 1; i < Battles.Length; i++) Assert.Equal(FreshProgram.Play(i), digests[i]);
    }

    public static string PlayAlone(int battle)
    {
        using var room = new BattleRoom(new());
        return Play(room, Battles[battle].Mode, Battles[battle].Scene);
    }

    static string Play(BattleRoom room, BattleType mode, string scene)
    {
        room.Open(BattleState.waitStart, mode, scene);
        ISimEngine.Instance!.genFrameMd5s = true;
        room.SendFrames(BattleRoom.Begin());
        room.SendEmptyFrames(120);
        room.CatchUp();
        // Asked before Close, while the room's engine is still there.
        var digests = ISimEngine.Instance.QueryInfo(SimEngineInfoType.allFrameMd5, "");
        room.Close();
        return digests;
    }
}
