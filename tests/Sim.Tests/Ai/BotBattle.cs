using static Skarn.Sim.Tests.SampleContent;

namespace Skarn.Sim.Tests;

/// <summary>The sample battle with ten bots, played to its end, and what each of them did.</summary>
sealed class BotBattle
{
    const int Count = 10;

    /// <summary>How often is looked at the bots.</summary>
    const int Glance = 500;

    public sealed class Bot(ObjectID id)
    {
        public readonly ObjectID Id = id;
        public readonly HashSet<int> Buttons = [];
        public int Hits, Kills, Items;

        // Milliseconds, as far as glances tell.
        public int Alive, Moving, LongestRest;
        string _place = "";
        int _rest;

        public void Listen()
        {
            Engine.AddCommandCallback(Id, SimCommandID.useSkill, para => Buttons.Add(((SimCommand.useSkill)para).uiPos));
            Engine.AddCommandCallback(Id, SimCommandID.damageTarget, _ => Hits++);
            Engine.AddCommandCallback(Id, SimCommandID.pickupItem, _ => Items++);
            Engine.AddCommandCallback(Id, SimCommandID.killTarget, para =>
            {
                if (Engine.GetLogicType(((SimCommand.killTarget)para).target) == LogicType.player) Kills++;
            });
        }

        public void Look(TestBattle battle)
        {
            var moved = battle.PlaceOf(Id) != _place;
            var alive = Engine.GetBool(Id, Attr.alive);
            _place = battle.PlaceOf(Id);
            _rest = alive && !moved ? _rest + Glance : 0;
            LongestRest = Math.Max(LongestRest, _rest);
            if (alive) Alive += Glance;
            if (alive && moved) Moving += Glance;
        }
    }

    public readonly Bot[] Bots;
    public readonly string[] Errors;

    /// <summary>Whether the battle ended by its own rules within its time.</summary>
    public readonly bool Ended;

    public BotBattle(BattleType type, int seed)
    {
        using var battle = new TestBattle(type, config => AddBotRules(config, type), info => SetBots(info, Count), begin =>
        {
            SetBots(begin, Count);
            begin.Seed = seed;
        });
        Engine.genFrameMd5s = false;
        Bots = [.. Module<BattleManage>().mPlayerList.Select(player => new Bot(player))];
        foreach (var bot in Bots) bot.Listen();
        battle.Run(WaitStartTime);
        while (Engine.frame < battle.Info.totalFrame && battle.Result == null)
        {
            battle.Run(Glance);
            foreach (var bot in Bots) bot.Look(battle);
        }
        Ended = battle.Result != null;
        Errors = battle.TakeErrors();
    }
}
