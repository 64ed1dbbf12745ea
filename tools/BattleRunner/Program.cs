using System.Diagnostics;
using System.IO.Compression;
using Skarn.BattleRunner;
using Skarn.Platform;

// Files of a battle's folder.
const string BattleFile = "playBattle.bin";
const string DigestFile = "digests.txt";
const string StateFile = "states.gz";

// What was downloaded for the game on this machine does not count here.
AppFolders.Data = Path.Combine(Path.GetTempPath(), "skarn-battles");

try
{
    return args switch
    {
        ["--mode", var mode, "--players", var players, "--seed", var seed, "--out", var folder] when Read(mode, players, seed) is var (type, count, first) => Play(type, count, first, folder),
        ["--mode", var mode, "--players", var players, "--seed", var seed, "--battles", var battles] when Read(mode, players, seed) is var (type, count, first) && int.TryParse(battles, out var number) && number > 0
            => Series.Play(type, count, first, number),
        ["--share", var mode, var players, var seed, var battles] when Read(mode, players, seed) is var (type, count, first) => Series.PlayShare(type, count, first, int.Parse(battles)),
        ["--replay", var file] => Replay(file),
        _ => Explain(),
    };
}
catch (Exception e) when (e is IOException or InvalidDataException)
{
    Console.Error.WriteLine(e.Message);
    return 2;
}

static (BattleType, int Players, int Seed)? Read(string mode, string players, string seed) =>
    BotBattle.Modes.Contains(mode) && Enum.Parse<BattleType>(mode) is var type && int.TryParse(players, out var count) && count > 0 && count <= BotBattle.MostPlayers(type)
        && count % 2 == 0 && int.TryParse(seed, out var number) ? (type, count, number) : null;

static int Explain()
{
    Console.Error.WriteLine($"""
        usage: BattleRunner --mode {string.Join('|', BotBattle.Modes)} --players <even number up to {BotBattle.MostPlayers(BattleType.Vantri)}, in VantriCamp {BotBattle.MostPlayers(BattleType.VantriCamp)}> --seed <number> --out <folder>
               BattleRunner --mode … --players … --seed … --battles <number>
               BattleRunner --replay <file>
        """);
    return 2;
}

static int Play(BattleType type, int players, int seed, string folder)
{
    Directory.CreateDirectory(folder);
    using var content = new GameContent();
    var battle = BotBattle.CreateWithDrawnHeroes(type, players, seed, content.Heroes);
    var watch = Stopwatch.StartNew();
    BattleRun run;
    using (var states = new StreamWriter(new GZipStream(File.Create(Path.Combine(folder, StateFile)), CompressionLevel.Fastest)))
        run = new(content, battle, afterFrame: new StateLog(states.WriteLine).Add);

    battle.SetFrames([.. battle.frames.Take(run.Frames).Select(battle.BytesOf)], run.Result);
    File.WriteAllBytes(Path.Combine(folder, BattleFile), battle.Save());
    File.WriteAllText(Path.Combine(folder, DigestFile), run.Digests);
    File.WriteAllText(Path.Combine(folder, "result.json"), run.Result);
    Console.WriteLine($"{type}, {players} players: {run.Frames} frames in {watch.Elapsed.TotalSeconds:F1} s");
    return Report(run);
}

static int Replay(string file)
{
    var battle = BattleData.Load(File.ReadAllBytes(file));
    var folder = Path.GetDirectoryName(Path.GetFullPath(file))!;
    using var content = new GameContent();
    // Battles that a server has stored come without a record of their frames.
    var digests = Path.Combine(folder, DigestFile);
    var run = File.Exists(digests)
        ? ReplayRecorded(content, battle, File.ReadAllText(digests), Path.Combine(folder, StateFile))
        : ReplayAlone(content, battle);
    if (run == null) return 1;
    if (run.Result != battle.battleResult)
    {
        Console.WriteLine($"The battle comes out differently.\nrecorded: {battle.battleResult}\nnow:      {run.Result}");
        return 1;
    }
    return Report(run);
}

static BattleRun ReplayAlone(GameContent content, BattleData battle)
{
    var run = new BattleRun(content, battle, digests: false);
    Console.WriteLine($"{string.Join(", ", [battle.battleType, .. battle.players.Select(static player => player.name)])}: {run.Frames} frames, which have no record to compare with");
    return run;
}

// None when a frame is not as recorded.
static BattleRun? ReplayRecorded(GameContent content, BattleData battle, string digests, string stateFile)
{
    using var states = new StreamReader(new GZipStream(File.OpenRead(stateFile), CompressionMode.Decompress));
    var next = states.ReadLine();
    var now = new List<string>();
    var log = new StateLog(now.Add);
    string[] differences = [];
    var run = new BattleRun(content, battle, afterFrame: Compare);
    if (run.Digests == digests)
    {
        Console.WriteLine($"{run.Frames} frames agree");
        return run;
    }
    var frame = digests.Split('\n').Zip(run.Digests.Split('\n')).TakeWhile(pair => pair.First == pair.Second).Count();
    Console.WriteLine($"The replay parts from its record in frame {frame}. What changed there, as frame, object, attribute:");
    foreach (var difference in differences.Take(20)) Console.WriteLine(difference);
    return null;

    void Compare(int frame)
    {
        if (differences.Length > 0) return;
        now.Clear();
        log.Add(frame);
        var recorded = new List<string>();
        for (; next?.StartsWith($"{frame} ") == true; next = states.ReadLine()) recorded.Add(next);
        differences = [.. recorded.Except(now).Select(line => "recorded: " + line), .. now.Except(recorded).Select(line => "now:      " + line)];
    }
}

static int Report(BattleRun run)
{
    foreach (var error in run.Errors.Take(20)) Console.Error.WriteLine(error);
    if (run.Result == "") Console.Error.WriteLine("The battle has no end");
    return run.Result == "" ? 1 : 0;
}
