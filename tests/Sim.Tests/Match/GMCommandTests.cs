namespace Skarn.Sim.Tests;

public sealed class GMCommandTests
{
    static void Command(TestBattle battle, params SimOperationGMCommand.GmCommand[] commands)
    {
        var operation = new SimOperationGMCommand();
        operation.commands.AddRange(commands);
        battle.Do(0, operation);
        battle.Run();
    }

    static SimOperationGMCommand.GmCommand Bot(string name) =>
        new(GMCommandType.createPlayer, new() { ["name"] = name, ["hero"] = SampleContent.Mage, ["level"] = 3, ["skin"] = 2, ["z"] = 500, ["propItem"] = 7 });

    [Fact]
    public void Developers_add_and_remove_players()
    {
        using var battle = new TestBattle();
        Command(battle, Bot("x"), Bot("x"), new(GMCommandType.createPlayer, new() { ["hero"] = 99 }), new(GMCommandType.destroyPlayer, new() { ["name"] = "x" }));

        Assert.Equal(6, Module<BattleManage>().mPlayerList.Count);
        Assert.False(Engine.ExistsSimObject(battle.Player(4)));
        Assert.Equal((5, 6, 6, 800, 7), (Value(Attr.index), Value(Attr.group), Value(Attr.camp), Value(Attr.baseMaxHp), Value(Attr.propItem)));

        int Value(string attr) => Engine.GetInt(battle.Player(5), attr);
    }

    [Fact]
    public void Developers_change_themselves()
    {
        using var battle = new TestBattle();
        var player = battle.Player(0);
        var attack = Engine.GetInt(player, Attr.attack);
        Command(battle, Set(1, 30), Set(2, 5), Set(6, 50), Set(7, 1), Hold(1), Hold(1), Hold(0));

        Assert.Equal((30, attack + 5, 50, 1), (Engine.GetInt(player, Attr.sp), Engine.GetInt(player, Attr.attack), Engine.GetInt(player, Attr.scaleMul), Engine.GetInt(player, Attr.cantMove)));

        static SimOperationGMCommand.GmCommand Set(int property, int value) => new(GMCommandType.setPlayerProperty, new() { ["propertyName"] = property, ["intValue"] = value });
        static SimOperationGMCommand.GmCommand Hold(byte value) => new(GMCommandType.setCanMove, new() { ["propertyName"] = 8, ["canMove"] = value });
    }

    [Fact]
    public void Battle_ends_once_and_an_unknown_command_ends_the_list()
    {
        using var battle = new TestBattle();
        Command(battle, new(GMCommandType.finishBattle), new(GMCommandType.finishBattle), new((GMCommandType)9), Bot("late"));

        Assert.NotNull(battle.Result);
        Assert.Empty(battle.TakeErrors());
    }

    [Fact]
    public void Command_without_its_values_does_no_harm()
    {
        using var battle = new TestBattle();
        Command(battle, [.. Enumerable.Range(1, 6).Select(command => new SimOperationGMCommand.GmCommand((GMCommandType)command))]);
        battle.Run(500);

        Assert.All(battle.TakeErrors(), error => Assert.StartsWith("error", error));
        Assert.Null(battle.Result);
    }
}
