using Skarn.Net;
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Client.Tests;

/// <summary>The room before a battle, as its windows show it.</summary>
public sealed class ChoiceTests : IDisposable
{
    readonly TestClient _client = new();
    readonly TestLobby _lobby = new();
    readonly NetClient.NetGameObj _room;

    public ChoiceTests()
    {
        _client.AddBundle("scenes/lobby", ("Lobby", nameof(Template), "<Scene />"));
        foreach (var bundle in (string[])["configs/roles", "windows/selectwindow", "windows/showselectedroleiconwindow"]) _client.AddBuilt(bundle);
        _client.AddWindow<PopInfoWindow>("<Node><Rect /><Node id='toast'><Label /></Node><PopItemControl template='#toast' /><PopInfoWindow /></Node>");
        _client.Run(RoleConfigDatabase.LoadDatabase());
        _lobby.Enter();

        TestLobby.Player.AddRecord(PlayerRec.player_hero_rec, [.. Enumerable.Repeat(VarType.Int32, 7)], true, true);
        foreach (var (hero, worn) in ((int, int)[])[(2, 1), (3, 2)]) TestLobby.Player.AddRecordRow(PlayerRec.player_hero_rec, -1, VarList.Of(hero, 1, 3, worn, 1, 0, 0));

        _room = _lobby.AddRoom();
        Set(RoomAttr.battleState, (byte)BattleState.selectHero);
        Set(RoomAttr.groups, 2);
        Set(RoomAttr.selectHeroTime, 60);
        Set(RoomAttr.selectSkinTime, 5);
        VarType[] columns =
        [
            VarType.Int32, VarType.String, VarType.String, VarType.Int32, VarType.Int32, VarType.Int32, VarType.Int32, VarType.Boolean, VarType.Int32,
            VarType.Int32, VarType.Int32, VarType.Boolean,
        ];
        foreach (var record in (string[])[RoomRec.battle_rec, RoomRec.battle_ai_rec]) _room.AddRecord(record, columns, true, true);
        AddPlayer(RoomRec.battle_rec, 0, "enemy", -1);
        AddPlayer(RoomRec.battle_rec, 1, TestLobby.Me, -1);
        AddPlayer(RoomRec.battle_rec, 1, "friend", 2);
        AddPlayer(RoomRec.battle_ai_rec, 0, "ai_0", 4);
        AddPlayer(RoomRec.battle_ai_rec, 1, "ai_1", 5);
        _client.Game.matchType = BattleType.VantriCamp;
        WindowDatabase.ShowScreen<SelectWindow>();
        _client.StepUntil(static () => WindowDatabase.GetWindow<ShowSelectedRoleIconWindow>() is { IsShow: true });
    }

    public void Dispose()
    {
        _client.Dispose();
        _lobby.Dispose();
    }

    static SelectWindow Window => WindowDatabase.GetWindow<SelectWindow>()!;

    static IEnumerable<SkinIconInfo> Heroes => Window.Node.GetAllBelow<SkinIconCard>().Select(static card => card.GetData<SkinIconInfo>()).OfType<SkinIconInfo>();

    static int[] Chosen => [.. from hero in Heroes where hero.selected select hero.roleIndex];

    static string[] Side =>
    [
        .. from card in WindowDatabase.GetWindow<ShowSelectedRoleIconWindow>()!.Node.GetAllBelow<SelectRoleCard>()
        let player = card.GetData<SelectRoleInfo>()
        where player != null
        select $"{player.playerName} {player.roleIndex}-{player.skinIndex}{(player.enable ? " ready" : "")}",
    ];

    void Set(string attribute, VarData value)
    {
        if (!_room.ExistsAttr(attribute)) _room.AddAttr(attribute, value.nType);
        _room.SetAttr(attribute, value);
    }

    void AddPlayer(string record, int group, string uid, int hero) => _room.AddRecordRow(record, -1, VarList.Of(group, uid, uid, 0, 0, 0, 0, record == RoomRec.battle_ai_rec, hero, 1, 0, false));

    void Say(int row, BattleRecColumn column, VarData value) => _room.UpdateRecordGrid(RoomRec.battle_rec, row, (int)column, value);

    [Fact]
    public void Only_what_the_room_has_accepted_looks_chosen()
    {
        // In what the player wears.
        _lobby.UntilHeard("selectSkin 2");
        Assert.Equal(["selectHero 3", "selectSkin 2"], _lobby.Heard.Where(static message => message.StartsWith("select")).Take(2));
        Assert.Empty(Chosen);
        Assert.False(Window.fightBtn.interactable);

        Say(1, BattleRecColumn.hero, 3);
        Assert.Equal([3], Chosen);
        Assert.True(Window.fightBtn.interactable);

        _client.Step(1);
        Heroes.First(static hero => hero.roleIndex == 5).Click();       // not his
        Heroes.First(static hero => hero.roleIndex == 2).Click();
        _lobby.UntilHeard("selectHero 2");
        Assert.DoesNotContain("selectHero 5", _lobby.Heard);
        Assert.Equal([3], Chosen);
        Say(1, BattleRecColumn.hero, 2);
        Assert.Equal([2], Chosen);

        // A skin that he has only looked at.
        RoleSelectManager.SelectRole(2, 9);
        WindowDatabase.CloseWindow<SelectWindow>();
        Assert.Equal((2, 1), (RoleSelectManager.roleIndex, RoleSelectManager.skinIndex));
    }

    [Fact]
    public void Whose_hero_is_refused_gets_one_of_his_own()
    {
        _client.Step(2);
        _lobby.UntilHeard("selectHero 2");
        Say(1, BattleRecColumn.hero, 2);
        Assert.Equal([2], Chosen);
    }

    [Fact]
    public void Heroes_are_settled_while_the_player_is_ready()
    {
        Say(1, BattleRecColumn.hero, 3);
        Say(1, BattleRecColumn.ready, true);
        _client.Step();
        Assert.Equal((1, true), (Window.pageControl.getIndex(), Window.cantSelectRoleMask.Active));
        Say(1, BattleRecColumn.ready, false);
        _client.Step();
        Assert.Equal((0, false), (Window.pageControl.getIndex(), Window.cantSelectRoleMask.Active));

        // The time is up.
        Set(RoomAttr.battleState, (byte)BattleState.selectSkin);
        Assert.Equal((false, true), (Window.fightBtn.interactable, Window.cantSelectRoleMask.Active));
        _client.Step(0.5f);
        Assert.Equal("00:05", Window.timeText.text);
        _client.Step(10);
        Assert.Equal("00:01", Window.timeText.text);
    }

    [Fact]
    public void No_skin_leads_away_to_the_shop()
    {
        TestLobby.Player.UpdateRecordGrid(PlayerRec.player_hero_rec, 0, (int)PlayerHeroRecColumn.skinBit, 1);
        Say(1, BattleRecColumn.hero, 2);
        Say(1, BattleRecColumn.ready, true);
        _client.Step();
        Assert.Equal([(1, false), (2, false)], Window.Node.GetAllBelow<HeroSkinCard>().Select(static card => (card.skinIndex, card.interactiveButton!.interactable)).Order());
    }

    [Fact]
    public void The_own_side_is_seen_choosing()
    {
        Assert.Equal(["me -1-1", "friend 2-1", "ai_1 5-1 ready"], Side);
        // In what he wears, not in what the player of this client does.
        Say(2, BattleRecColumn.hero, 3);
        Say(2, BattleRecColumn.ready, true);
        Say(0, BattleRecColumn.hero, 3);
        Assert.Equal(["me -1-1", "friend 3-1 ready", "ai_1 5-1 ready"], Side);
    }
}
