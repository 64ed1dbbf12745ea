/*
 * Plays whole battles of bots with the game's content and checks that they end with sensible
 * results and can be repeated exactly. The same battle is run several times, with and without
 * digests, and its digests go to SealedBattles. Further tests tie the rules number there to the
 * start scene and look for complaints from loading. Each test loads the content anew.
 */
using System.Xml.Linq;
using Skarn.BattleRunner;
using Skarn.Client;
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Scenarios;

/// <summary>The game's own content in battles of bots.</summary>
public sealed class ContentBattleTests : IDisposable
{
    /// <summary>
    /// Fields are set from top to bottom, so the data folder is in place before the content is
    /// loaded.
    /// </summary>
    readonly string _folder = AppFolders.Data = Directory.CreateTempSubdirectory("skarn-").FullName;
    readonly GameContent _content = new();

    public void Dispose()
    {
        _content.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Theory]
    [InlineData(BattleType.Vantri)]
    [InlineData(BattleType.VantriCamp)]
    [InlineData(BattleType.VantriDouble)]
    [InlineData(BattleType.VantriEscape)]
    [InlineData(BattleType.VantriTrain)]
    [InlineData(BattleType.VantriGuide)]
    public void Bots_play_every_mode_to_its_end(BattleType type)
    {
        var battle = BotBattle.Create(type, players: 10, seed: 1, _content.Heroes, seconds: 75);
        var run = new BattleRun(_content, battle);
        Assert.Empty(run.Errors);

        var result = BattleResult.Parse(run.Result);
        Assert.Equal(10, result.items!.Count);
        Assert.NotNull(result.mvp);
        Assert.True(result.items.Sum(item => item.kill) > 0);
        Assert.True(result.items.Sum(item => item.score) > 0);
        // Ten players make two camps or five pairs; in the other modes the result has no groups.
        Assert.Equal(type switch { BattleType.VantriCamp => 2, BattleType.VantriDouble => 5, _ => null }, result.groups?.Count);

        // The same battle again, without digests and after one of another mode.
        new BattleRun(_content, BotBattle.Create(BattleType.VantriCamp, players: 6, seed: 3, _content.Heroes, seconds: 15), digests: false);
        // Equal frames and result show that taking digests does not influence the battle, and that
        // nothing of the battle in between is left over.
        var again = new BattleRun(_content, battle, digests: false);
        Assert.Equal((run.Frames, run.Result, ""), (again.Frames, again.Result, again.Digests));
        Assert.Equal(run.Digests, new BattleRun(_content, battle).Digests);
        SealedBattles.Check(type.ToString(), run.Digests);
    }

    [Fact]
    public void Players_of_other_rules_are_kept_apart()
    {
        var scene = BundleFile.Read(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "content", "scenes", "start"))).First(static entry => entry.Name == "Start");
        using var text = new MemoryStream(scene.Payload.ToArray());
        // Raising one of the two numbers without the other fails here.
        Assert.Equal(SealedBattles.Rules, (int?)XDocument.Load(text).Descendants(nameof(GameManager)).Single().Attribute(nameof(GameManager.baseResVersion)));
    }

    [Fact]
    public void Battle_tables_are_loaded_without_a_complaint() => Assert.Empty(_content.Log.Take());
}
