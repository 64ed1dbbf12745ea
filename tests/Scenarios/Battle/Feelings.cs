using System.Globalization;
using Skarn.Foundation;
using Skarn.Sim;

namespace Skarn.Scenarios;

/// <summary>What becomes of one player: blows in percent of the other's attack, healing in percent of his health, and each changed value with how long it lasted.</summary>
sealed class Feelings
{
    static ISimEngine Engine => ISimEngine.Instance!;

    static readonly (string Name, Func<ObjectID, int> Value)[] States =
    [
        ("speed", static player => Get(player, Attr.speed) * 100 / Get(player, Attr.baseSpeed) - 100),
        ("stunned", static player => Get(player, Attr.stun)),
        ("rooted", static player => Get(player, Attr.root)),
        ("silent", static player => Get(player, Attr.silent)),
        ("hidden", static player => Get(player, Attr.invisible)),
        ("unhurt", static player => Get(player, Attr.damageImmunity)),
        ("shield", static player => Get(player, Attr.shield) * 100 / Get(player, Attr.maxHp)),
        ("back", static player => Get(player, Attr.backShield)),
        ("attack", static player => Get(player, Attr.damageMul)),
        ("hurt", static player => Get(player, Attr.beDamageMul)),
        ("scale", static player => Get(player, Attr.scaleMul)),
        ("critical", static player => Get(player, Attr.vaMul)),
        ("model", static player => (string)Engine.QueryAttr(player, Attr.replaceModel) == "" ? 0 : 1),
    ];

    readonly ObjectID _player;
    readonly List<int> _blows = [];
    readonly (int Most, int Time)[] _states = new (int, int)[States.Length];
    int _healed;
    Point3 _place;

    public Feelings(ObjectID player)
    {
        _player = player;
        Engine.AddCommandCallback(player, SimCommandID.beDamage, para => _blows.Add(((SimCommand.beDamage)para).damage));
        Engine.AddCommandCallback(player, SimCommandID.beHeal, para => _healed += ((SimCommand.beHeal)para).hp);
    }

    static int Get(ObjectID player, string attrName) => (int)Engine.QueryAttr(player, attrName);

    public void Clear()
    {
        _blows.Clear();
        Array.Clear(_states);
        _healed = 0;
        _place = Engine.GetPosition(_player);
    }

    public void Look()
    {
        for (var i = 0; i < States.Length; i++)
        {
            var value = States[i].Value(_player);
            if (value == 0) continue;
            var (most, time) = _states[i];
            _states[i] = (Math.Abs(value) > Math.Abs(most) ? value : most, time + 50);
        }
    }

    public override string ToString()
    {
        List<string> felt = [];
        foreach (var blows in _blows.GroupBy(static blow => blow)) felt.Add(blows.Count() == 1 ? $"{blows.Key}%" : $"{blows.Count()} x {blows.Key}%");
        if (_healed > 0) felt.Add(string.Create(CultureInfo.InvariantCulture, $"+{_healed / 100.0}%"));
        for (var i = 0; i < States.Length; i++)
            if (_states[i].Time > 0) felt.Add(string.Create(CultureInfo.InvariantCulture, $"{States[i].Name} {_states[i].Most} {_states[i].Time / 1000.0}s"));
        var moved = Engine.GetPosition(_player) - _place;
        if (moved.x != 0 || moved.z != 0) felt.Add($"to {moved.x},{moved.z}");
        return string.Join(", ", felt);
    }
}
