using System.Text.RegularExpressions;
using Skarn.BattleRunner;
using Skarn.Client;
using Skarn.Foundation;
using Skarn.Sim;

namespace Skarn.Scenarios;

public sealed partial class TalentTests
{
    [GeneratedRegex(@"(\d+)%")]
    private static partial Regex Figure();

    /// <summary>What the window of talents says of a level; 0 for those that only add a skill.</summary>
    static int Promised(TalentItemConfig talent, int level)
    {
        var key = $"{talent.levelDescKey}_{level}";
        var text = TextManager.GetText(key);
        Assert.NotEqual(key, text);
        return Figure().Match(text) is { Success: true } figure ? int.Parse(figure.Groups[1].Value) : 0;
    }

    /// <summary>Two players begin a battle with the same hero. What the second has more, in percent or as it is added.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Battles_keep_what_the_window_promises(int level)
    {
        using var heroes = new TwoHeroes();
        GameContent.Run(TextManager.LoadDatabase());
        // The last one gives something by chance.
        var talents = TalentDatabase.config.items.Where(static talent => talent.type != TalentItemType.End).Select(talent => (Talent: talent, Level: Math.Min(level, talent.maxLevel))).ToArray();
        var promised = talents.ToLookup(static one => one.Talent.levelDescKey, static one => Promised(one.Talent, one.Level));

        List<(string Effect, int Promised, int Held)> effects = [];
        heroes.Compare(new(1, "raised", TwoHeroes.Mochi) { Talents = [.. talents.Select(static one => (one.Talent.id, one.Level))] },
            (engine, plain, raised) => effects = [.. Compare(engine, plain, raised, promised)]);

        Assert.Equal(10, effects.Count);
        Assert.All(effects, static effect => Assert.Equal(effect.Promised, effect.Held));
    }

    static IEnumerable<(string Effect, int Promised, int Held)> Compare(ISimEngine engine, ObjectID plain, ObjectID raised, ILookup<string, int> promised)
    {
        foreach (var (effect, value) in ((string, string)[])[("AttackMul", Attr.attack), ("MaxHpMul", Attr.maxHp), ("SpeedMul", Attr.speed)])
            yield return (effect, Get(plain, value) * (100 + Sum(effect)) / 100, Get(raised, value));
        foreach (var (effect, value) in ((string, string)[])[("VaMul", Attr.exVaMul), ("VaDamageMul", Attr.exVaDamageMul), ("SuckBlood", Attr.exSuckBloodMul), ("AddSpMul", Attr.exAddSpMul), ("AddExpMul", Attr.exAddExpMul)])
            yield return (effect, Sum(effect), Get(raised, value));
        yield return ("Skill1CdMul", -Sum("Skill1CdMul"), Get(raised, Attr.exSkill1CdMul));
        yield return ("Skill", promised["TalentSkill"].Count(), Skills(raised) - Skills(plain));

        int Get(ObjectID player, string value) => (int)engine.QueryAttr(player, value);
        int Skills(ObjectID player) => engine.GetRecord(player, Rec.skillRec).rows;
        int Sum(string effect) => promised["Talent" + effect].Sum();
    }
}
