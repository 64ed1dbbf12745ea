/*
 * Watches one player in a running battle and puts what happened to him into one line of text.
 * Blows and healing arrive through callbacks of the engine, while states are sampled: the caller
 * calls Look with the milliseconds since the last look. ToString sums up everything since the last
 * Clear, after which the same object can go on watching.
 */
using System.Globalization;
using Skarn.Foundation;
using Skarn.Sim;

namespace Skarn.Scenarios;

/// <summary>What becomes of one player: blows in percent of the other's attack, healing in percent of his health, and each changed value with how long it lasted.</summary>
sealed class Feelings
{
    static ISimEngine Engine => ISimEngine.Instance!;

    /// <summary>
    /// Zero means that a state is absent, so speed is given as the difference from normal: 150
    /// against a base of 100 becomes 50, and 70 becomes -30.
    /// </summary>
    static readonly (string Name, Func<ObjectID, int> Value)[] States =
    [
        ("speed", static player => Share(Get(player, Attr.speed), Get(player, Attr.baseSpeed)) - 100),
        ("stunned", static player => Get(player, Attr.stun)),
        ("rooted", static player => Get(player, Attr.root)),
        ("silent", static player => Get(player, Attr.silent)),
        ("hidden", static player => Get(player, Attr.invisible)),
        ("unhurt", static player => Get(player, Attr.damageImmunity)),
        ("shield", static player => Share(Get(player, Attr.shield), Get(player, Attr.maxHp))),
        ("crust", static player => Get(player, Attr.backShield)),
        ("attack", static player => Get(player, Attr.damageMul)),
        ("hurt", static player => Get(player, Attr.beDamageMul)),
        ("larger", static player => Get(player, Attr.scaleMul)),
        ("critical", static player => Get(player, Attr.vaMul)),
        ("cupcake", static player => (string)Engine.QueryAttr(player, Attr.replaceModel) == "" ? 0 : 1),
    ];

    readonly ObjectID _player;
    readonly List<int> _blows = [];
    /// <summary>
    /// For each entry of States at the same index, the value farthest from zero and the
    /// milliseconds in which it was not zero.
    /// </summary>
    readonly (int Most, int Time)[] _states = new (int, int)[States.Length];
    int _healed;

    /// <summary>Nests that are there because of him.</summary>
    public int Nests { get; set; }

    public Feelings(ObjectID player)
    {
        _player = player;
        // The damage is kept as it comes and later printed with a percent sign, so the battle must
        // be set up so that it is one.
        Engine.AddCommandCallback(player, SimCommandID.beDamage, para => _blows.Add(((SimCommand.beDamage)para).damage));
        Engine.AddCommandCallback(player, SimCommandID.beHeal, para => _healed += ((SimCommand.beHeal)para).hp);
    }

    static int Get(ObjectID player, string attrName) => (int)Engine.QueryAttr(player, attrName);

    /// <summary>In whole percent, to the nearest.</summary>
    static int Share(int part, int whole) => (int)Math.Round(part * 100m / whole);

    /// <summary>
    /// The callbacks stay registered, so blows are counted on from here.
    /// </summary>
    public void Clear()
    {
        _blows.Clear();
        Array.Clear(_states);
        _healed = Nests = 0;
    }

    public void Look(int time)
    {
        for (var i = 0; i < States.Length; i++)
        {
            var value = States[i].Value(_player);
            // After -30, -50 and -20 for 100 ms each, -50 and 300 ms are kept. Separate spells of
            // one state add up to a single time.
            if (value != 0) _states[i] = (Math.Abs(value) > Math.Abs(_states[i].Most) ? value : _states[i].Most, _states[i].Time + time);
        }
    }

    /// <summary>
    /// Equal blows are put together in the order in which they first came: 80, 20, 80 gives "2 x
    /// 80%, 20%". Whatever did not happen is left out, so the text is empty if nothing did.
    /// </summary>
    public override string ToString()
    {
        List<string> felt = [];
        if (Nests > 0) felt.Add(Nests == 1 ? "1 nest" : $"{Nests} nests");
        // The least one only wakes what waits for a blow.
        foreach (var blows in _blows.Where(static blow => blow > 1).GroupBy(static blow => blow)) felt.Add(blows.Count() == 1 ? $"{blows.Key}%" : $"{blows.Count()} x {blows.Key}%");
        // Healing is summed first and rounded once; less than half a percent is not mentioned.
        if (Share(_healed, Get(_player, Attr.maxHp)) is > 0 and var healed) felt.Add($"+{healed}%");
        for (var i = 0; i < States.Length; i++)
        {
            var (most, time) = _states[i];
            // The last tenth may belong to the frame in which it ends.
            if (time > 0) felt.Add(string.Create(CultureInfo.InvariantCulture, $"{States[i].Name}{(most == 1 ? "" : $" {most}")} {time / 100 / 10.0} s"));
        }
        return string.Join(", ", felt);
    }
}
