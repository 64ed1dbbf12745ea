using System.Diagnostics;
using Skarn.Client;
using static Skarn.Sim.RoleSkillConfig;

namespace Skarn.BattleRunner;

/// <summary>Many battles with heroes drawn at random, to see how they get on. As a process has one engine only, there are as many processes as cores.</summary>
static class Series
{
    /// <summary>Seconds for which a player may well wait.</summary>
    const int LongRest = 5;

    /// <summary>One process's share: a line for each battle.</summary>
    public static int PlayShare(BattleType type, int players, int firstSeed, int battles)
    {
        using var content = new GameContent();
        for (var i = 0; i < battles; i++)
            Console.WriteLine(BattleTally.Of(content, BotBattle.CreateWithDrawnHeroes(type, players, firstSeed + i, content.Heroes)).ToJson());
        return 0;
    }

    public static int Play(BattleType type, int players, int seed, int battles)
    {
        var processes = Math.Min(Environment.ProcessorCount, battles);
        var shares = Task.WhenAll(Enumerable.Range(0, processes).Select(process =>
        {
            int first = battles * process / processes, next = battles * (process + 1) / processes;
            return ReadShare("--share", $"{type}", $"{players}", $"{seed + first}", $"{next - first}");
        }));
        List<BattleTally> tallies = [.. shares.GetAwaiter().GetResult().SelectMany(static share => share)];
        if (tallies.Count < battles) throw new InvalidDataException($"only {tallies.Count} battles came to their end");

        using var content = new GameContent();
        Print(type, seed, tallies);
        string[] errors = [.. tallies.SelectMany(static tally => tally.errors).Distinct()];
        foreach (var error in errors.Take(20)) Console.Error.WriteLine(error);
        return errors.Length == 0 ? 0 : 1;
    }

    static async Task<List<BattleTally>> ReadShare(params string[] arguments)
    {
        // Started as "dotnet BattleRunner.dll", the process is not the program.
        var program = Environment.ProcessPath!;
        if (Path.GetFileNameWithoutExtension(program) == "dotnet") arguments = [typeof(Series).Assembly.Location, .. arguments];
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true })!;
        List<BattleTally> tallies = [];
        while (await process.StandardOutput.ReadLineAsync() is { } line) tallies.Add(BattleTally.Parse(line));
        await process.WaitForExitAsync();
        return tallies;
    }

    static void Print(BattleType type, int seed, List<BattleTally> tallies)
    {
        Console.WriteLine($"{tallies.Count} battles of {type}, {tallies.Average(static tally => tally.time):F0} s on average, {tallies.Min(static tally => tally.time):F0} to {tallies.Max(static tally => tally.time):F0} s");
        Console.WriteLine("hero     played  won %  kills deaths  level  damage  healing  items floors  attack skill1 skill2    big others");
        foreach (var hero in tallies.SelectMany(static tally => tally.players).GroupBy(static player => player.hero).OrderBy(static hero => hero.Key))
        {
            Console.WriteLine($"{RoleKeyIndexDatabase.GetRoleKey(hero.Key),-8} {hero.Count(),6} {hero.Average(static player => player.won ? 100 : 0),6:F1}"
                + $" {Mean(static player => player.kills),6:F1} {Mean(static player => player.deaths),6:F1} {Mean(static player => player.level),6:F1}"
                + $" {Mean(static player => player.damage),7:F0} {Mean(static player => player.healing),8:F0} {Mean(static player => player.items),6:F1} {Mean(static player => player.floors),6:F1}"
                + $" {Uses(UIBulletID.skillAttack),7:F0} {Uses(UIBulletID.skill1),6:F1} {Uses(UIBulletID.skill2),6:F1} {Uses(UIBulletID.skillBig),6:F1}"
                + $" {Mean(static player => player.skills[(int)UIBulletID.None] + player.skills[(int)UIBulletID.skillBeidong] + player.skills[(int)UIBulletID.skillItem]),6:F1}");

            double Mean(Func<BattleTally.Player, int> value) => hero.Average(value);
            double Uses(UIBulletID button) => Mean(player => player.skills[(int)button]);
        }
        var decided = tallies.FindAll(static tally => tally.winner != CampType.None);
        if (decided.Count > 0)
        {
            var blue = 100.0 * decided.Count(static tally => tally.winner == CampType.Blue) / decided.Count;
            Console.WriteLine($"blue won {blue:F1} %, red {100 - blue:F1} % of {decided.Count} decided battles");
        }
        var taken = tallies.SelectMany(static tally => tally.taken).GroupBy(static item => item.Key, static item => item.Value).OrderByDescending(static item => item.Sum());
        Console.WriteLine("taken in a battle: " + string.Join(", ", taken.Select(item => $"{item.Key} {(double)item.Sum() / tallies.Count:F1}")));
        var rests = tallies.Index().Where(static battle => battle.Item.rest > LongRest).Select(battle => $"{seed + battle.Index} ({battle.Item.rest:F0} s)").ToList();
        Console.WriteLine($"somebody stood about for more than {LongRest} s in {rests.Count} battles{(rests.Count > 0 ? ", of the seeds " : "")}{string.Join(", ", rests)}");
    }
}
