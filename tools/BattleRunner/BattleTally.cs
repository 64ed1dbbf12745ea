using System.Text.Json;
using static Skarn.Sim.RoleSkillConfig;

namespace Skarn.BattleRunner;

/// <summary>Watches what the players of a battle do. It only looks: a watched battle is the same battle.</summary>
public sealed class BattleTally
{
    static readonly JsonSerializerOptions Options = new() { IncludeFields = true };

    readonly List<Rest> _rests = [];

    /// <summary>Seconds.</summary>
    public float time;

    /// <summary>The longest time in seconds for which somebody who was free to go stood about.</summary>
    public float rest;
    public string[] errors = [];

    /// <summary>The side that won; none in modes without two sides and after a draw.</summary>
    public CampType winner = CampType.None;
    public List<Player> players = [];

    /// <summary>Items that were picked up and NPCs that were killed, by their names.</summary>
    public Dictionary<string, int> taken = [];

    public sealed class Player
    {
        public int hero;

        /// <summary>In the better half at the end.</summary>
        public bool won;
        public int kills, deaths, level, damage, healing, items, floors;

        /// <summary>Uses of each button's skill.</summary>
        public int[] skills = new int[(int)UIBulletID.skillItem + 1];
    }

    public static BattleTally Of(GameContent content, BattleData battle)
    {
        var tally = new BattleTally();
        var run = new BattleRun(content, battle, digests: false, tally.AfterFrame);
        (tally.time, tally.errors) = (run.Frames * battle.frameTime / 1000f, run.Errors);
        tally.rest = tally._rests.Max(static rest => rest.Longest) / 1000f;
        if (run.Result == "") tally.errors = [.. run.Errors, $"{battle.uid} has no end"];
        else tally.ReadResult(BattleResult.Parse(run.Result));
        return tally;
    }

    void AfterFrame(int frame)
    {
        var engine = ISimEngine.Instance!;
        if (frame == 0) foreach (var player in engine.GetObjectsByLogicType(LogicType.player)!) Watch(engine, player);
        foreach (var rest in _rests) rest.Look(engine);
        // Levels come and go: the highest counts.
        if (frame % 20 == 0)
        {
            foreach (var (player, id) in players.Zip(engine.GetObjectsByLogicType(LogicType.player)!))
                player.level = Math.Max(player.level, (int)engine.QueryAttr(id, Attr.playerLevel));
        }
    }

    void Watch(ISimEngine engine, ObjectID id)
    {
        var player = new Player { hero = (int)engine.QueryAttr(id, Attr.heroIndex) };
        players.Add(player);
        _rests.Add(new(engine, id));
        engine.AddCommandCallback(id, SimCommandID.damageTarget, para => player.damage += ((SimCommand.damageTarget)para).damage);
        engine.AddCommandCallback(id, SimCommandID.healTarget, para => player.healing += ((SimCommand.healTarget)para).hp);
        engine.AddCommandCallback(id, SimCommandID.pickupItem, para =>
        {
            player.items++;
            Take(((SimCommand.pickupItem)para).item);
        });
        engine.AddCommandCallback(id, SimCommandID.killTarget, para =>
        {
            if (engine.GetLogicType(((SimCommand.killTarget)para).target) == LogicType.liveItem) Take(((SimCommand.killTarget)para).target);
        });
        engine.AddCommandCallback(id, SimCommandID.occupyFloor, _ => player.floors++);
        engine.AddCommandCallback(id, SimCommandID.useSkill, para =>
        {
            var button = ((SimCommand.useSkill)para).uiPos;
            player.skills[button < player.skills.Length ? button : (int)UIBulletID.None]++;
        });
    }

    void Take(ObjectID item)
    {
        var name = (string)ISimEngine.Instance!.QueryAttr(item, Attr.configName);
        taken[name] = taken.GetValueOrDefault(name) + 1;
    }

    void ReadResult(BattleResult result)
    {
        if (result is { isDraw: 0, groups: [{ group: var first }, _] }) winner = (CampType)first;
        for (var rank = 0; rank < result.items!.Count; rank++)
        {
            var item = result.items[rank];
            // Bots are called by their places.
            var uid = item.uid!;
            var player = players[int.Parse(uid[(uid.LastIndexOf('_') + 1)..])];
            (player.kills, player.deaths) = (item.kill, item.death);
            player.won = result.groups is { } groups
                ? result.isDraw == 0 && groups.FindIndex(group => group.group == item.group) < groups.Count / 2
                : rank < players.Count / 2;
        }
    }

    public string ToJson() => JsonSerializer.Serialize(this, Options);

    public static BattleTally Parse(string json) => JsonSerializer.Deserialize<BattleTally>(json, Options)!;
}
