namespace Skarn.BattleRunner;

/// <summary>Times how long a player stays in one place outside a fight, though nothing holds it.</summary>
sealed class Rest
{
    /// <summary>Steps to and fro within this distance lead nowhere.</summary>
    const int Place = 120;

    readonly ObjectID _player;
    Point3 _place;
    int _since;

    public Rest(ISimEngine engine, ObjectID player)
    {
        _player = player;
        foreach (var command in new[] { SimCommandID.useSkill, SimCommandID.damageTarget, SimCommandID.beDamage })
            engine.AddCommandCallback(player, command, _ => _since = engine.tick);
    }

    /// <summary>In milliseconds.</summary>
    public int Longest { get; private set; }

    public void Look(ISimEngine engine)
    {
        var position = engine.GetPosition(_player);
        var isFree = (bool)engine.QueryAttr(_player, Attr.alive) && (int)engine.QueryAttr(_player, Attr.cantMove) < 1;
        if (!isFree || Point3.Distance2D(position, _place) > Place) (_place, _since) = (position, engine.tick);
        Longest = Math.Max(Longest, engine.tick - _since);
    }
}
