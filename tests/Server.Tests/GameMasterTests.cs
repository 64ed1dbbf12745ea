namespace Skarn.Server.Tests;

public sealed class GameMasterTests : IDisposable
{
    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Commands_of_game_masters_reach_their_battle_and_those_of_others_nobody()
    {
        var (gina, anna) = (_game.Enter("gina"), _game.Enter("anna"));
        gina.Custom(ClientCustom.GMInput, "battle", "finishBattle");
        gina.Custom(ClientCustom.GMInput, "player", "give", "Nothing", 1);
        _game.Until(() => gina.Heard.Contains("GM_helpInfos not possible,battle,finishBattle") && gina.Heard.Contains("GM_helpInfos not possible,player,give,Nothing,1"));
        _game.Fight(gina, anna);

        var forged = new StoreArchive(64);
        forged.WriteInt8((byte)SimOperationType.GMCommand);
        new SimOperationGMCommand { commands = { new(GMCommandType.finishBattle) } }.Serialize(forged);
        anna.Operate(forged.GetData()[..forged.GetLength()]);
        anna.Custom(ClientCustom.GMInput, "battle", "finishBattle");
        anna.Custom(ClientCustom.GMInput, "player", "ask", "gina", "uploadLog");
        anna.Custom(ClientCustom.GMInput, "player", "record", "clear", PlayerRec.player_hero_rec);
        anna.Rpc(ClientRpc.queue, 1, "query");
        _game.Until(() => anna.Heard[^1].StartsWith("1 "));

        gina.Custom(ClientCustom.GMInput, "battle", "createPlayer", "Bob", new Point3(1, 2, 3));
        gina.Custom(ClientCustom.GMInput, "battle", "finishBattle", 1);
        gina.Custom(ClientCustom.GMInput, "battle", "createPlayer", "Bob", 3);
        _game.PlayUntil(() => anna.OperationsOf(0) > 0);
        _game.Play(5);

        Assert.Equal((1, 0), (anna.OperationsOf(0), anna.OperationsOf(1)));
        var frame = anna.Frames.Skip(1).Single(static frame => frame.Length > 0);
        var operation = (SimOperationGMCommand)ISimOperation.Read(new(frame, 4, frame.Length - 4), ISimOperation.CreateAll());
        var (command, values) = Assert.Single(operation.commands);
        Assert.Equal((GMCommandType.createPlayer, "Bob", 3), (command, (string)values!["name"], (int)values["hero"]));
        Assert.DoesNotContain(gina.Heard, static heard => heard.StartsWith("rpc"));
        Assert.True(anna.Me!.GetRecordRows(PlayerRec.player_hero_rec) > 0);
    }

    [Fact]
    public void Game_masters_read_tables_rooms_and_answers_of_clients()
    {
        var (gina, anna) = (_game.Enter("gina"), _game.Enter("anna"));
        gina.Custom(ClientCustom.GMInput, "player", "record", "show", PlayerRec.player_guide_rec);
        _game.Until(() => gina.Heard.Any(static heard => heard.StartsWith("GM_Record player_guide_rec,")));
        gina.Custom(ClientCustom.GMInput, "player", "record", "show", PlayerRec.player_hero_rec, "anna");
        _game.Until(() => gina.Heard.Any(static heard => heard.StartsWith("GM_Record player_hero_rec,")));

        _game.Fight(anna);
        gina.Custom(ClientCustom.GMInput, "room", "players", "anna");
        _game.Until(() => gina.Heard.Any(static heard => heard.StartsWith("GM_Record room,state,running,anna,here, group 0")));

        gina.Custom(ClientCustom.GMInput, "player", "ask", "anna", "querySysInfo");
        _game.Until(() => anna.Heard[^1].StartsWith("rpc "));
        var question = long.Parse(anna.Heard[^1].Split(' ', ',')[1]);
        for (var time = 0; time < 2; time++) anna.Custom(ClientCustom.rpcResult, question, true, "a device");
        _game.Until(() => gina.Heard.Contains("GM_helpInfos anna,True,a device"));
        Assert.Single(gina.Heard, static heard => heard.StartsWith("GM_helpInfos"));
    }

    [Fact]
    public void Of_a_long_table_game_masters_read_the_end_or_from_a_row_on()
    {
        var gina = _game.Enter("gina");
        var before = gina.Me!.GetRecordRows(PlayerRec.player_guide_rec);
        for (var guide = before; guide < 200; guide++) gina.Custom(ClientCustom.guide, $"guide {guide}", 1);
        gina.Custom(ClientCustom.GMInput, "player", "record", "show", PlayerRec.player_guide_rec);
        gina.Custom(ClientCustom.GMInput, "player", "record", "show", PlayerRec.player_guide_rec, "gina", 10);
        _game.Until(() => gina.Heard.Count(static heard => heard.StartsWith("GM_Record")) == 2);
        var tables = gina.Heard.FindAll(static heard => heard.StartsWith("GM_Record"));
        Assert.StartsWith("GM_Record player_guide_rec 75-199,1,guide 75,", tables[0]);
        Assert.EndsWith(",guide 199", tables[0]);
        Assert.StartsWith("GM_Record player_guide_rec 10-134,1,guide 10,", tables[1]);
    }
}
