/*
 * Plays skills in sparring battles and compares what the players feel, as text, with tables of
 * what the game tells of them. Promises covers skills that a player uses, Gifts those that work by
 * themselves; two more tests look closer at one hero each. The scripts are iterators:
 * Sparring.Play runs them, and each number they yield is time for the battle to go on before the
 * next step. Sparring gathers in Felt one text per player, which scripts clear whenever something
 * before the tested moment must not count.
 */
using System.Text.RegularExpressions;
using Skarn.BattleRunner;
using Skarn.Client;
using Skarn.Foundation;
using Skarn.Platform;
using Skarn.Sim;
using static Skarn.Sim.RoleSkillConfig;
using SkillManager = Skarn.Sim.SkillManager;

namespace Skarn.Scenarios;

/// <summary>Each hero uses each skill in a battle as his player would, and everybody around feels what the game's texts tell of it.</summary>
public sealed partial class SkillPromiseTests : IDisposable
{
    /// <summary>
    /// Drops the number of blows: "5 x 50%" becomes "50%".
    /// </summary>
    [GeneratedRegex(@"\d+ x ")]
    private static partial Regex ManyBlows();

    /// <summary>
    /// Drops how long something lasts: "speed 30 4 s" becomes "speed 30".
    /// </summary>
    [GeneratedRegex(@" [\d.]+ s")]
    private static partial Regex Times();

    /// <summary>
    /// Role indexes, as Sparring.Play takes them for its players.
    /// </summary>
    const int Mochi = 3, Puff = 6, Pretzel = 7, Sorbet = 10;

    /// <summary>
    /// TryAll adds the button for items to these, after putting a skill on it.
    /// </summary>
    static readonly UIBulletID[] Buttons = [UIBulletID.skillAttack, UIBulletID.skill1, UIBulletID.skill2, UIBulletID.skillBig];

    /// <summary>
    /// Set before the content is created, as initializers run in this order; Dispose removes the
    /// folder last.
    /// </summary>
    readonly string _folder = AppFolders.Data = Directory.CreateTempSubdirectory("skarn-").FullName;
    readonly GameContent _content = new();

    public void Dispose()
    {
        _content.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>What the hero, a friend at his side and three enemies feel: one ahead, one right behind that one, and one in the hero's back.</summary>
    sealed record Promise(string Skill, string Self = "", string Friend = "", string Ahead = "", string Beyond = "", string Back = "")
    {
        /// <summary>Milliseconds from press to release.</summary>
        public int Hold = 50;

        /// <summary>To the enemies ahead and in the back.</summary>
        public int Distance = 200;

        /// <summary>From the enemy ahead to the one behind it.</summary>
        public int Gap = 130;

        /// <summary>Used a second before.</summary>
        public UIBulletID After;
    }

    /// <summary>As the texts say it, not as it came out.</summary>
    static readonly Promise[] Promises =
    [
        new("MochiSwing", Ahead: "100%"),
        new("MochiHop", Self: "unhurt 0.3 s", Ahead: "130%, speed -36 2 s", Beyond: "130%, speed -36 2 s") { Distance = 500 },
        new("MochiSnack", Self: "+25%, speed 30 4 s"),
        new("MochiSmash", Ahead: "240%, stunned 1 s", Beyond: "240%, stunned 1 s", Back: "240%, stunned 1 s"),
        new("CrumbSlash", Ahead: "100%"),
        new("CrumbBash", Ahead: "110%, speed -24 2 s", Beyond: "110%, speed -24 2 s"),
        new("CrumbCookie", Self: "shield 22 5 s"),
        new("CrumbHoney", Ahead: "170%, speed -36 2 s, attack -25 3 s", Beyond: "170%, speed -36 2 s, attack -25 3 s", Back: "170%, speed -36 2 s, attack -25 3 s"),
        new("FizzShot", Ahead: "62%"),
        new("FizzFan", Ahead: "5 x 50%, speed -48 2 s") { Distance = 102 },
        new("FizzLeap", Ahead: "40%, speed -48 2 s", Back: "40%, speed -48 2 s"),
        new("FizzRocket", Ahead: "230%", Beyond: "230%") { Distance = 250 },
        new("PepperBlade", Ahead: "66%"),
        new("PepperPounce", Ahead: "140%", Beyond: "140%") { Distance = 102, Gap = 300 },
        new("PepperPounce", Ahead: "140%", Beyond: "140%") { Distance = 400 },
        new("PepperVanish", Self: "speed 35 2.2 s, hidden 2.2 s"),
        new("PepperWheel", Ahead: "6 x 105%", Beyond: "2 x 105%"),     // 75%, and 40% more on who has half his health
        new("PlumStar", Ahead: "80%"),
        new("PlumMoonbeam", Ahead: "170%", Beyond: "170%"),
        new("PlumGust", Ahead: "60%, speed -36 2 s", Beyond: "60%, speed -36 2 s", Back: "60%, speed -36 2 s"),
        new("PlumCurse", Ahead: "150%, speed -35 2.2 s, silent 2.2 s, cupcake 2.2 s", Beyond: "150%, speed -35 2.2 s, silent 2.2 s, cupcake 2.2 s"),
        new("PuffWool", Self: "+1%", Ahead: "74%"),
        new("PuffHug", Self: "+8%", Friend: "+8%", Ahead: "60%, speed -24 2 s", Beyond: "60%, speed -24 2 s", Back: "60%, speed -24 2 s"),
        new("PuffCoat", Self: "shield 15 5 s", Friend: "shield 15 5 s"),
        new("PuffLullaby", Self: "+15%", Friend: "+15%", Ahead: "130%, stunned 1.6 s", Beyond: "130%, stunned 1.6 s", Back: "130%, stunned 1.6 s"),
        new("PretzelShot", Self: "speed -25 0 s", Ahead: "66%"),
        new("PretzelShot", Self: "speed -25 0.4 s", Ahead: "140%") { Hold = 400 },
        new("PretzelShot", Self: "speed -25 0.8 s", Ahead: "195%", Beyond: "195%") { Hold = 800 },
        new("PretzelVolley", Self: "speed -25 0.8 s", Ahead: "6 x 56%") { Hold = 800 },
        new("PretzelHooves", Self: "+12%, speed 45 3.5 s"),
        new("PretzelGiant", Ahead: "250%, stunned 1 s", Beyond: "250%, stunned 1 s"),
        new("ZestSlice", Ahead: "2 x 72%", Beyond: "2 x 72%"),
        new("ZestSlice", Ahead: "2 x 72%", Beyond: "2 x 72%") { Distance = 102 },
        new("ZestBlink", Ahead: "145%", Beyond: "145%") { Distance = 250, Gap = 300 },
        new("ZestEcho", Self: "+15%"),
        new("ZestNight", Self: "+18%", Ahead: "190%", Beyond: "190%", Back: "190%"),
        new("CustardEgg", Ahead: "70%"),
        new("CustardNest", Self: "1 nest", Ahead: "11 x 30%", Back: "11 x 30%") { Distance = 102, Gap = 600 },
        new("CustardShell", Self: "+20%, rooted 1.8 s, silent 1.8 s, unhurt 1.8 s"),
        new("CustardBrunch", Self: "3 nests", Ahead: "140%, speed -36 2 s", Beyond: "140%, speed -36 2 s", Back: "140%, speed -36 2 s"),
        new("SorbetJet", Ahead: "95%"),
        new("SorbetFreeze", Ahead: "3 x 66%, rooted 0.7 s") { Distance = 102 },
        new("SorbetJet", Ahead: "95%, speed -12 2 s") { After = UIBulletID.skill1 },
        new("SorbetPuff", Self: "hurt -45 4 s, larger 25 4 s"),
        new("SorbetFlood", Self: "speed -35 2 s", Ahead: "11 x 42%"),
        new("BombThrow", Ahead: "200%", Beyond: "200%") { Distance = 250 },
    ];

    /// <summary>
    /// The order matters: Try takes OtherHeld and all after it as situations in which another skill
    /// is being aimed.
    /// </summary>
    enum Situation
    {
        Free,

        /// <summary>All stand at a wall, and the hero looks along it.</summary>
        AtWall,

        /// <summary>The hero aims another skill meanwhile.</summary>
        OtherHeld,

        /// <summary>The same, but nobody presses the button: the hero is badly hurt.</summary>
        BadlyHurt,
    }

    [Fact]
    public void Skills_do_what_their_texts_say()
    {
        // Differences are gathered over all heroes, so that one run shows them all.
        List<string> differing = [];
        List<string> tried = [];
        foreach (var hero in _content.Heroes)
        {
            // Player 0 is the hero, 1 the friend, 2 the enemy ahead, 3 the one beyond and 4 the
            // one in the back. The sixth gets no place from Try, and what he feels is not read.
            var errors = Sparring.Play(_content, [hero, Mochi, Mochi, Mochi, Mochi, Mochi], battle => TryAll(battle, tried, differing));
            Assert.Empty(errors);
        }
        Assert.True(differing.Count == 0, string.Join("\n", differing));
        // Works both ways: a skill without a promise fails, and so does a promise whose skill no
        // hero has on a button.
        Assert.Equal(Promises.Select(static promise => promise.Skill).Distinct().Order(), tried.Distinct().Order());
    }

    /// <summary>
    /// Goes through all buttons of one hero, all promises for the skill found there, and all
    /// situations. A skill may have several promises, such as PretzelShot with three times of
    /// holding.
    /// </summary>
    static IEnumerable<int> TryAll(Sparring battle, List<string> tried, List<string> differing)
    {
        yield return 100;
        var hero = battle.Players[0];
        // A box of bombs.
        SkillManager.Instance.ChangeSkill(hero, (int)UIBulletID.skillItem, ConfigManage.Instance!.GetSkillIdByName("BombThrow"));
        // The skill is asked from the button, so a hero whose skills change is tested with the new
        // ones.
        foreach (var button in Buttons.Append(UIBulletID.skillItem))
        {
            var skill = SkillConfigDict.current.GetSkill(SkillManager.Instance.GetSkillIdByUIPos(hero, button))!;
            tried.Add(skill.Name);
            foreach (var promise in Promises.Where(promise => promise.Skill == skill.Name))
            {
                foreach (var situation in Enum.GetValues<Situation>())
                {
                    // Without events that set it off, a skill cannot answer to bad health, and
                    // there is nothing to compare.
                    if (situation == Situation.BadlyHurt && skill.config!.autoUseEvents.Length == 0) continue;
                    foreach (var wait in Try(battle, promise, skill, button, situation)) yield return wait;
                    // Both texts name the five players in the same order, and an empty part says
                    // that this one must feel nothing.
                    var felt = string.Join(" | ", battle.Felt[..5]);
                    var expected = string.Join(" | ", promise.Self, promise.Friend, promise.Ahead, promise.Beyond, promise.Back);
                    // Nobody aims two skills at once. What he feels himself comes of the other one.
                    if (situation == Situation.OtherHeld && skill.aimMode == AimMode.hand) (felt, expected) = (string.Concat(battle.Felt[1..5].AsEnumerable()), "");
                    // Of several shots that fly apart, some meet the wall.
                    if (situation == Situation.AtWall) (felt, expected) = (ManyBlows().Replace(felt, ""), ManyBlows().Replace(expected, ""));
                    if (felt != expected) differing.Add($"{skill.Name}, {situation}, hold {promise.Hold}, distance {promise.Distance}: {expected}\n    but felt {felt}");
                }
            }
        }
    }

    /// <summary>
    /// Plays one promise in one situation and leaves the outcome in battle.Felt, where TryAll reads
    /// it. The iterator has to be run to its end, because the last steps give up the skill that was
    /// held.
    /// </summary>
    static IEnumerable<int> Try(Sparring battle, Promise promise, SkillConfig skill, UIBulletID button, Situation situation)
    {
        var atWall = situation == Situation.AtWall;
        // The gap counts from the enemy ahead: distance 200 and gap 130 put the second one at 330.
        var (ahead, beyond) = (promise.Distance, promise.Distance + promise.Gap);
        (int, int)[] places = atWall
            ? [(0, Sparring.AtWall), (0, Sparring.AtWall - 130), (ahead, Sparring.AtWall), (beyond, Sparring.AtWall), (-ahead, Sparring.AtWall)]
            : [(0, 0), (-130, 0), (0, ahead), (0, beyond), (0, -ahead)];
        battle.Reset(places);
        yield return 100;
        // Set a second time, so that nothing that moved the players during the wait changes the
        // distances.
        battle.Reset(places);
        // A skill that costs a count can be used only while there is one, so the hero gets one for
        // this try.
        if (skill.config!.skillCost == SkillCost.Count) Sparring.Get<SkillCountManager>().IncSkillCount(battle.Players[0], skill.id, 1);
        // At least 100, so that a skill that cannot be dragged still gets a direction.
        var aim = Math.Max(skill.aimAllowDragSelectPosLength, 100);
        var direction = atWall ? new Point3(aim, 0, 0) : new Point3(0, 0, aim);

        // The earlier skill is used in full and 2500 pass; then the texts are cleared, so that
        // only its influence on the tested skill remains to be seen.
        if (promise.After != UIBulletID.None)
        {
            foreach (var wait in battle.Press(0, promise.After, auto: false, 50, direction)) yield return wait;
            yield return 2500;
            foreach (var felt in battle.Felt) felt.Clear();
        }
        // The button held must not be the one tested: it is the big skill, or the attack when the
        // big skill is tested.
        var held = button == UIBulletID.skillBig ? UIBulletID.skillAttack : UIBulletID.skillBig;
        if (situation >= Situation.OtherHeld)
        {
            // Only the begin is sent, so the aiming goes on through the whole try. What it causes
            // by itself is cleared after 100.
            battle.Do(0, new SimOperationUseSkillBegin { skillPos = (int)held, angle = -1 });
            yield return 100;
            foreach (var felt in battle.Felt) felt.Clear();
        }
        // Here the hurt takes the place of the press: the skill has to start by itself.
        if (situation == Situation.BadlyHurt) battle.Hurt(0, 34);
        else foreach (var wait in battle.Press(0, button, skill.aimMode == AimMode.auto, promise.Hold, direction)) yield return wait;
        // The longest effect in the table lasts 5 s, so 5500 sees its end. The nest is watched for
        // longer, for its 11 blows.
        foreach (var wait in battle.Watch(promise.Skill == "CustardNest" ? 13000 : 5500)) yield return wait;
        // Sent in all situations, so that no aiming reaches into the next try.
        battle.Do(0, new SimOperationUseSkillGiveUp { skillPos = (int)held });
        yield return 50;
    }

    /// <summary>
    /// What Wait brings about to wake a passive skill. BattleBegins needs no step of its own there:
    /// the gift is simply watched.
    /// </summary>
    enum Happening { BattleBegins, TwoAreBeatenAtOnce, FightIsOver, TwoArePickedAtOnce, Returns, Hits }

    /// <summary>What passive skills and talents give their hero, by what the texts say. Talents are Sorbet's, whom nothing else helps then.</summary>
    static readonly (string Skill, Happening Happening, string Felt)[] Gifts =
    [
        ("MochiTreat", Happening.TwoAreBeatenAtOnce, "+40%"),
        ("CrumbCrust", Happening.FightIsOver, "crust 300"),
        ("FizzCheer", Happening.TwoAreBeatenAtOnce, "speed 30"),
        ("PepperHunger", Happening.TwoAreBeatenAtOnce, "+20%"),
        ("PlumVeil", Happening.FightIsOver, "shield 15"),
        ("PuffWarmth", Happening.BattleBegins, "+1%, friend +1%"),
        ("PretzelCalm", Happening.BattleBegins, "critical 25"),
        ("ZestHunter", Happening.Hits, "+1%"),                      // 5% of a fifth of her health
        ("CustardYolk", Happening.TwoAreBeatenAtOnce, "2 nests"),
        ("SorbetThirst", Happening.TwoArePickedAtOnce, "speed 25, power 16%"),       // two cans of soda
        ("VictoryTreat", Happening.TwoAreBeatenAtOnce, "+6%"),
        ("VictoryDash", Happening.TwoAreBeatenAtOnce, "speed 30"),
        ("PackedLunch", Happening.BattleBegins, "power 10%"),
        ("Picnic", Happening.FightIsOver, "+3%"),
        ("Comeback", Happening.Returns, "speed 30, unhurt"),      // nothing hurts who is back
    ];

    [Fact]
    public void Passive_skills_and_talents_give_what_their_texts_say()
    {
        // Each battle adds one line, in the order of Gifts.
        List<string> felt = [];
        foreach (var (skill, happening, _) in Gifts)
        {
            // The hero who has the skill himself. If none has it, it is taken for a talent and
            // given to Sorbet.
            var hero = RoleConfigDatabase.roles.FirstOrDefault(role => role.skills.Contains(skill))?.roleIndex ?? Sorbet;
            // The talents with a level that brings this skill. The list stays empty if there is
            // none.
            var talents = TalentDatabase.config.items.Where(talent => talent.levelEffects.Any(effect => effect?.skillItems?.Contains(skill) == true)).Select(static talent => (talent.id, 1)).ToArray();
            Assert.Empty(Sparring.Play(_content, [hero, Mochi, Mochi, Mochi], battle => Wait(battle, skill, happening, felt), talents));
        }
        // Compared as one text, so a failure shows the place among all gifts, and a missing line
        // counts as well.
        Assert.Equal(string.Join('\n', Gifts.Select(static gift => $"{gift.Skill}: {gift.Felt}")), string.Join('\n', felt));
    }

    /// <summary>
    /// Prepares the players, brings about the happening and adds one line such as "PuffWarmth: +1%,
    /// friend +1%". Player 0 is the hero, 1 the friend, 2 and 3 are foes.
    /// </summary>
    static IEnumerable<int> Wait(Sparring battle, string skill, Happening happening, List<string> all)
    {
        var hero = battle.Players[0];
        // What a hero has from the begin on, a new start would take.
        if (happening is Happening.BattleBegins or Happening.Hits)
        {
            foreach (var player in battle.Players)
            {
                // At half health there is room for healing to show.
                Sparring.Engine.SetAttr(player, Attr.hp, Sparring.GetInt(player, Attr.maxHp) / 2);
                // Without the luck that each hero has.
                Sparring.Engine.SetAttr(player, Attr.vaMul, Sparring.GetInt(player, Attr.vaMul) - RoleConfigDatabase.GetRole(Sparring.GetInt(player, Attr.heroIndex))!.vaMul);
            }
            // The friend comes as near as in the other tests, 130 units away, so that a gift for
            // those around can reach him.
            Sparring.Engine.StopAt(battle.Players[1], Sparring.Engine.GetPosition(hero) + new Point3(0, 0, 130), angle: 0, clientImmediately: true, forceUpdate: true);
            foreach (var felt in battle.Felt) felt.Clear();
        }
        else
        {
            // Set twice with a wait between, as in Try, so that all stand at their places when it
            // happens.
            battle.Reset((0, 0), (-130, 0), (0, 200), (0, 330));
            yield return 100;
            battle.Reset((0, 0), (-130, 0), (0, 200), (0, 330));
            // Starts the power at nothing, so that the percentage below comes from the gift alone.
            // In the branch above it stays, because there the power at the start is the gift.
            Sparring.Engine.SetAttr(hero, Attr.sp, 0);
        }
        var fights = Sparring.Get<FightManager>();
        switch (happening)
        {
            case Happening.TwoAreBeatenAtOnce:
                // No wait between the two blows, so both foes fall in the same moment and the gift
                // comes twice: "2 nests" is one for each.
                foreach (var foe in battle.Players[2..]) fights.DamageTarget(hero, foe, int.MaxValue, isCalBeDamage: false, cantKillTarget: false);
                break;
            case Happening.FightIsOver:
                // The end of the fight is told to the game directly; then 2500 pass before the
                // watching begins.
                Sparring.Get<BattleManage>().ExitOutFightState(hero);
                yield return 2500;
                break;
            case Happening.TwoArePickedAtOnce:
                // One can on each side of the hero, 20 units off, so that he takes both without a
                // step.
                foreach (var x in new[] { -20, 20 }) Sparring.Get<ItemManager>().SpawnObject("SpeedSoda", new(x, 0, 0, 0));
                yield return 100;
                break;
            case Happening.Returns:
                // The hero is beaten by a foe and 5050 pass until he is back. His text is cleared
                // then, so that only what he feels after his return counts.
                fights.DamageTarget(battle.Players[2], hero, int.MaxValue, isCalBeDamage: false, cantKillTarget: false);
                yield return 5050;
                battle.Felt[0].Clear();
                break;
            case Happening.Hits:
                // A fixed fifth of the hero's own full health, so the share that comes back does
                // not depend on attack or defence.
                fights.DamageTarget(hero, battle.Players[2], Sparring.GetInt(hero, Attr.maxHp) / 5, isCalBeDamage: false, cantKillTarget: false);
                break;
        }
        // Whole percent, read before the watching, so that power gained during it does not count:
        // 80 of 500 would be 16. Below 10 it is left out of the line.
        var power = Sparring.GetInt(hero, Attr.sp) * 100 / Sparring.GetInt(hero, Attr.maxSp);
        foreach (var wait in battle.Watch(2500, fights: false)) yield return wait;
        // Empty parts vanish, and so do the durations, which Gifts does not tell.
        string[] parts = [Times().Replace(battle.Felt[0].ToString(), ""), power >= 10 ? $"power {power}%" : "", battle.Felt[1].ToString() is { Length: > 0 } friend ? "friend " + friend : ""];
        all.Add($"{skill}: {string.Join(", ", parts.Where(static part => part != ""))}");
    }

    /// <summary>Keys that are only touched begin and end a step in one frame.</summary>
    [Theory]
    [InlineData("go", false)]
    [InlineData("go stop", true)]
    [InlineData("stop go", false)]
    [InlineData("stop go stop", true)]
    public void Pretzel_is_steady_whenever_he_stands(string frame, bool expected)
    {
        var steady = new List<bool>();
        Assert.Empty(Sparring.Play(_content, [Pretzel, Mochi], Step));
        // The first value is taken while he stands untouched and must be true in all cases; the
        // second comes after the keys.
        Assert.Equal([true, expected], steady);

        IEnumerable<int> Step(Sparring battle)
        {
            var hero = battle.Players[0];
            yield return 100;
            steady.Add(BufferManage.Instance.ExistsBuffer(hero, "Steady"));
            var place = Sparring.Engine.GetPosition(hero);
            // All keys go in without a wait between them, so they fall into one frame. The last
            // one decides: "stop go" leaves him walking, "go stop" standing.
            foreach (var key in frame.Split(' ')) battle.Do(0, key == "go" ? new SimOperationMove { angle = 90, beginPos = place } : new SimOperationStopMove { stopPos = place });
            yield return 100;
            steady.Add(BufferManage.Instance.ExistsBuffer(hero, "Steady"));
        }
    }

    [Fact]
    public void Puff_warms_friends_only_while_she_is_well()
    {
        var warmed = new List<bool>();
        Assert.Empty(Sparring.Play(_content, [Puff, Mochi, Mochi, Mochi], Stay));
        // Three rounds: while she is well, while she is beaten, and after she is back.
        Assert.Equal([true, false, true], warmed);

        IEnumerable<int> Stay(Sparring battle)
        {
            var (puff, friend) = (battle.Players[0], battle.Players[1]);
            yield return 100;
            for (var i = 0; i < 3; i++)
            {
                if (i == 1) Sparring.Get<FightManager>().DamageTarget(battle.Players[2], puff, int.MaxValue, isCalBeDamage: false, cantKillTarget: false);
                // Placed anew in each round, since she may be elsewhere after her return.
                Sparring.Engine.StopAt(friend, Sparring.Engine.GetPosition(puff) + new Point3(0, 0, 130), angle: 0, clientImmediately: true, forceUpdate: true);
                // Back to half health, so that he can be healed again and full health cannot be
                // mistaken for missing warmth.
                Sparring.Engine.SetAttr(friend, Attr.hp, Sparring.GetInt(friend, Attr.maxHp) / 2);
                battle.Felt[1].Clear();
                yield return 2000;
                // Only the beginning is compared, so whatever he feels after the healing does no
                // harm; an empty text gives false.
                warmed.Add(battle.Felt[1].ToString().StartsWith("+1%", StringComparison.Ordinal));
                // With the 2000 above this makes 5100, a little more than the 5050 after which the
                // test of gifts finds a beaten hero back.
                if (i == 1) yield return 3100;    // until she is back
            }
        }
    }
}
