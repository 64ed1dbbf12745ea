namespace Skarn.Sim.Tests;

/// <summary>A sample battle with the players where a fight needs them: alive and well with 1000 hp, 100 attack and no sp, looking along +z.</summary>
static class Arena
{
    public static TestBattle Open(Action<ConfigManage>? content = null, params ReadOnlySpan<(int x, int z)> places)
    {
        var battle = new TestBattle(content: content);
        for (var i = 0; i < 4; i++)
        {
            var player = battle.Player(i);
            // Those without a place wait in a corner.
            var (x, z) = i < places.Length ? places[i] : (-1000, 1000 + 200 * i);
            battle.Place(player, x, z);
            Engine.SetAttr(player, Attr.maxHp, 1000);
            Engine.SetAttr(player, Attr.hp, 1000);
            Engine.SetAttr(player, Attr.attack, 100);
        }
        battle.TakeSent();
        battle.TakeErrors();
        return battle;
    }

    /// <summary>The bullet leaves the player's own place, or is gone already.</summary>
    public static ObjectID Fire(this TestBattle battle, string bullet, int player = 0, int? speed = null) =>
        Module<BulletManager>().CreateBullet(bullet, battle.Player(player), Engine.GetPosition(battle.Player(player)), 0, 0, speed: speed);

    /// <summary>How much hp each player has lost.</summary>
    public static string Wounds(this TestBattle battle) =>
        string.Join(' ', Enumerable.Range(0, 4).Select(i => 1000 - Engine.GetInt(battle.Player(i), Attr.hp)));
}
