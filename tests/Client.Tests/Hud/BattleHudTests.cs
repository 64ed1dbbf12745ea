/*
 * Runs real battles with the client's windows cut down to the nodes they need, and checks what
 * those windows and the managers behind them show. The constructor puts the windows into bundles,
 * and Begin loads the battle, adds HudWorld with its managers and plays the first frames. After
 * that a test changes attributes of the players directly, or lets time pass with Play and Step,
 * and waits for a window to be shown. The last part of a battle goes through the end banner to the
 * result windows, which live in a scene of their own.
 */
using Skarn.Net;
using Skarn.Platform;
using Skarn.Sim;
using Rect = Skarn.Platform.Rect;

namespace Skarn.Client.Tests;

/// <summary>What players see of a running battle, and after it.</summary>
public sealed class BattleHudTests : IDisposable
{
    /// <summary>
    /// Brings up the managers that the tests reach through their current property. Without this
    /// world in the scene nobody would rank players, mark the best one or open the windows for
    /// watching.
    /// </summary>
    sealed class HudWorld : World
    {
        protected override void OnCreated()
        {
            base.OnCreated();
            AddSystem<BattleWindowManager>();
            AddSystem<PlayerHudManager>();
            AddSystem<WatchBattleManager>();
            AddSystem<MatchRankManager>();
        }
    }

    /// <summary>
    /// Serves both templates of the ranking window. They stand in one document, so the constructor
    /// puts "own" before the ids and references of the second copy: "rank" becomes "ownrank" and
    /// "#rank" becomes "#ownrank".
    /// </summary>
    const string Row = """<Rect /><Label id="rank" /><Node><Label id="name" /></Node><Node><Label id="score" /></Node><PlayerRankInfoControl m_rankText="#rank" m_nameText="#name" m_scoreText="#score" />""";

    readonly TestClient _client = new();
    readonly BattleRoom _room;

    public BattleHudTests()
    {
        // The room comes first and the windows after it, but before a battle opens, since the
        // managers ask for their windows while it runs.
        _room = new(_client);
        AddWindow<MatchInformationWindow>("<Node><Rect /><MatchInformationWindow /></Node>");
        AddWindow<ReliveCountDownWindow>("""<Node><Rect /><Label id="m_timeText" /><ReliveCountDownWindow /></Node>""");
        AddWindow<MatchRankWindow>($"""
            <Node><Rect /><Node><Rect id="playerRankRoot" /></Node><Node><Rect id="selfRankRoot" /></Node>
              <Node id="template">{Row}</Node><Node id="selfTemplate">{Row.Replace("\"#", "\"#own").Replace("id=\"", "id=\"own")}</Node><MatchRankWindow />
            </Node>
            """);
        AddWindow<BuffWindow>("""
            <Node><Rect /><Node><Rect id="buffRootTransform" /></Node><Node><Rect id="deBuffRootTransform" /></Node>
              <Node><Image id="life" /><BuffItemElemnet id="elementTemplate" lifeImage="#life" /></Node><BuffWindow elementPoolCount="1" />
            </Node>
            """);
        AddWindow<BattleEndWindow>("""<Node><Rect /><Button id="closeButton" /><BattleEndWindow /></Node>""");
        AddWindow<BattleResultFlauntWindow>("""
            <Node><Rect /><Node><Button id="next" /><BindButtonClickToAction key="NextAction" /></Node><Director id="director" /><BattleResultFlauntWindow /></Node>
            """);
        AddWindow<BattleResultWindow>("""
            <Node><Rect /><Node><Rect id="vantriRoot" /></Node><Node><BattleResultRoleItem id="selfRoleItem" /></Node><BattleResultWindow /></Node>
            """);
        AddWindow<VantriBattleResultWindow>("""
            <Node><Rect /><Node><Rect id="first" /></Node><Node><Rect id="second" /></Node>
              <Node><Label id="score" /><BattleResultRoleItem id="row" scoreText="#score" /></Node><VantriBattleResultWindow roleItem="#row" matchFather="#first; #second" />
            </Node>
            """);
        AddWindow<WatchBattleWindow>("<Node><Rect /><WatchBattleWindow /></Node>");
        AddWindow<BattleResultFlauntStepWindow>("""
            <Node><Rect /><Node><Label id="rank" /><BindStringValueToText key="BattleRank" /></Node><Director id="director" /><BattleResultFlauntStepWindow /></Node>
            """);
        AddWindow<ShareWindow>("""
            <Node><Rect /><Node><Label id="battleInfoText" /><Node id="mvpImage" /><Image id="title" /><ShareContentBattleResult achievementImage="#title" /></Node>
              <Node><Label id="step" /><ShareContentBattleStepResult battleInfoText="#step" /></Node><ShareWindow />
            </Node>
            """);
        _client.AddBundle("scenes/result", ("Result", nameof(Template), "<Scene />"));
    }

    public void Dispose() => _room.Dispose();

    /// <summary>
    /// The bundle is named after the window's type in lower case, while the asset inside keeps the
    /// type's own spelling.
    /// </summary>
    void AddWindow<T>(string xml) => _client.AddBundle(WindowDatabase.AssetBundlePath + typeof(T).Name.ToLowerInvariant(), (typeof(T).Name, nameof(Template), xml));

    static List<ClientObject> Players => SimClientManager.Instance!.clientPlayerList;

    /// <summary>
    /// Leaves a battle that runs and has caught up with its first frames. The order matters: scene,
    /// pooled hud, world, running state, rules, frames.
    /// </summary>
    void Begin(Action? addRules = null, BattleType mode = BattleType.Vantri)
    {
        _room.Open(BattleState.loading, mode);
        _client.StepUntil(() => SceneLoadManager.IsDone && SimClientManager.HasInstance());
        var hud = Node.NewTemplate("hud");
        hud.Add<Rect>();
        hud.Add<PlayerHud>();
        // The pool must know the hud's template before the world comes up, as PlayerHudManager
        // takes the huds of the players from there.
        ObjectPoolDatabase.Add("player_hud", hud);
        new Node("World").Add<HudWorld>();
        _room.Set(RoomAttr.battleState, (byte)BattleState.waitStart);
        _room.Set(RoomAttr.battleState, (byte)BattleState.running);
        // The last moment before the first frames: the rules can be reached now, and what is added
        // here is there when the battle begins.
        addRules?.Invoke();
        _room.SendFrames(BattleRoom.Begin());
        _room.CatchUp();
        // No real models are loaded, so an empty node is registered for each player under his
        // visual ID.
        foreach (var player in Players) VisualManager.SetPlayerGameObject(player.visualID, new Node("Model"));
    }

    /// <summary>
    /// Fails the test at once if the attribute does not take the value, so that a later check can't
    /// go wrong for that reason.
    /// </summary>
    static void Change(ClientObject player, string attribute, int value) => Assert.True(player.SetAttr(attribute, value));

    /// <summary>
    /// Steps first, because the ranking is not brought up to date at the change itself. Name and
    /// score are written without a gap: "Bot 311" is Bot 3 with 11 points, and a lone "10" is the
    /// own player, whose name is empty.
    /// </summary>
    string Ranking()
    {
        _client.Step(0.1f);
        return string.Join(' ', MatchRankManager.current!.GetRankInfos(10).Select(static info => $"{info.name}{info.score}"));
    }

    [Fact]
    public void The_ranking_follows_scores_then_kills_then_deaths()
    {
        Begin();
        var self = Players[0];
        // All start level at 10, so each of the next changes decides one place: a point puts Bot 3
        // first, a kill Bot 2 second, and a death Bot 1 last. The own player is left with rank 3.
        foreach (var player in Players) Change(player, Attr.score, 10);
        Change(Players[3], Attr.score, 11);
        Change(Players[2], Attr.killCount, 1);
        Change(Players[1], Attr.deathCount, 1);

        Assert.Equal("Bot 311 Bot 210 10 Bot 110", Ranking());
        Assert.Equal((3, ObjectType.MainPlayer), (MatchRankManager.current!.GetSelfRankInfo().rank, MatchRankManager.current.GetSelfRankInfo().type));
        _client.StepUntil(static () => WindowDatabase.GetWindow<MatchRankWindow>() is { IsShow: true });
        _client.Step(0.1f);
        var window = WindowDatabase.GetWindow<MatchRankWindow>()!;
        Assert.Equal(["<sprite name=first>", "Bot 3", "11"], window.playerRankRoot!.Node.Children[0].GetAllBelow<Label>().Select(static label => label.text));

        // Players choose their names, so the opening bracket is exchanged for a similar sign and
        // the label shows the tag as text. Index 1 is the name, between rank and score.
        self.SetAttr(Attr.name, "<sprite name=x>");
        Change(self, Attr.score, 12);
        _client.Step(0.1f);
        Assert.Equal("‹sprite name=x>", window.playerRankRoot.Node.Children[0].GetAllBelow<Label>()[1].text);
    }

    [Fact]
    public void Pairs_are_ranked_by_what_both_have()
    {
        Begin(mode: BattleType.VantriDouble);
        // Four different scores, so no two pairs can add up to the same by chance and both sums
        // tell the pairs apart.
        foreach (var (player, score) in Players.Zip([5, 10, 20, 11])) Change(player, Attr.score, score);
        _client.Step(0.1f);

        var own = MatchRankManager.current!.GetSelfGroupRankInfo();
        var first = MatchRankManager.current.GetGroupRankInfo(1);
        // Adds up the scores by camp straight from the players, so the check does not depend on
        // who was put together with whom.
        var sums = Players.GroupBy(static player => (int)player.QueryAttr(Attr.camp)).ToDictionary(static pair => pair.Key, static pair => pair.Sum(static player => (int)player.QueryAttr(Attr.score)));
        Assert.Equal(sums.Values.Max(), first.scores.Sum());
        Assert.Equal(sums[own.mainPlayerCamp], own.scores.Sum());
        // Inside a pair the better score comes first.
        Assert.Equal(first.scores.OrderDescending(), first.scores);
        Assert.Contains(ObjectType.MainPlayer, own.types);
        // Four players make two pairs. Asking for a third gives an empty entry and no exception.
        Assert.True(MatchRankManager.current.GetGroupRankInfo(3).IsNull);
    }

    [Fact]
    public void The_best_player_wears_the_sign_until_another_is_better()
    {
        Begin();
        // Joins the names of all who wear the sign, so two wearers at once would show up as two
        // names.
        string Best() => string.Join(' ', Players.Where(static player => PlayerHudManager.current!.GetItem(player.visualID)!.hud!.Mvp).Select(static player => (string)player.QueryAttr(Attr.name)));

        _client.Step(9);
        Assert.Equal("", Best());       // Nobody before the time that the rules say.
        // Two hundred frames are ten seconds of battle. Time that merely passes on the client's
        // side, as in the step above, does not bring the sign.
        _room.Play(200);
        Assert.NotEqual("", Best());
        // Whatever the bots have done until now.
        foreach (var player in Players)
            foreach (var count in (string[])[Attr.killCount, Attr.assist, Attr.deathCount]) Change(player, count, 0);
        // The sign follows at once: no step lies between a change and the next look at it.
        Change(Players[1], Attr.killCount, 2);
        Assert.Equal("Bot 1", Best());

        // Three assists weigh as much as two kills, so the sign stays where it is. One kill more
        // moves it to Bot 2, and one death gives it back to Bot 1.
        Change(Players[2], Attr.assist, 3);
        Assert.Equal("Bot 1", Best());  // As good is not better.
        Change(Players[2], Attr.killCount, 1);
        Assert.Equal("Bot 2", Best());
        Change(Players[2], Attr.deathCount, 1);
        Assert.Equal("Bot 1", Best());
    }

    [Theory]
    [InlineData(0, 100, true)]
    [InlineData(0, 99, false)]
    [InlineData(1, 100, false)]     // Somebody else's.
    public void Players_see_their_own_great_gains_of_score(int place, int gain, bool isShown)
    {
        Begin();
        _client.AddBundle("balloons",
            ("addscore", "Template", """<Node name="addscore"><FlowText /></Node>"""), ("addscore", "FlowTextAnimation", "{}"),
            ("balloons", "FlowTextDatabase", """{ "items": [{ "key": "addscore", "prefab": "addscore" }], "animations": ["*"] }"""));
        var load = AssetBundleManager.LoadAssetAsync("balloons", "balloons", typeof(FlowTextDatabase));
        _client.StepUntil(() => load.IsDone);
        var kinds = load.GetAsset<FlowTextDatabase>()!;
        // Makes the kinds of text known, which has to come before a manager shows one of them.
        kinds.OnAdd();
        new Node().Add(new FlowTextManager { database = kinds });

        // The first 50 points are too few to be shown, so what counts is the second change: from
        // 50 to 150 gains 100 and is seen, from 50 to 149 is not.
        Change(Players[place], Attr.score, 50);
        Change(Players[place], Attr.score, 50 + gain);
        _client.Step();
        Assert.Equal(isShown ? 1 : 0, FlowTextManager.current!.runningFlowTextCount);
    }

    [Fact]
    public void The_dead_player_sees_the_seconds_until_he_is_back()
    {
        Begin();
        _room.Play(2);
        // The time of return is set relative to simTick below, so the tick must have begun to
        // count.
        _client.StepUntil(static () => SimClientNetManager.Instance.simTick > 0);
        Players[0].SetAttr(Attr.alive, false);
        _client.StepUntil(static () => WindowDatabase.GetWindow<ReliveCountDownWindow>() is { IsShow: true });
        // Measured in milliseconds of the simulation. 5000 ahead is shown as 6 at first, and as 5
        // once eleven more frames, a little over half a second, have been played.
        Change(Players[0], Attr.reliveTime, SimClientNetManager.Instance.simTick + 5000);
        _client.Step(0.04f);
        Assert.Equal("6", WindowDatabase.GetWindow<ReliveCountDownWindow>()!.m_timeText.text);
        _room.Play(11);
        _client.Step(0.6f);
        Assert.Equal("5", WindowDatabase.GetWindow<ReliveCountDownWindow>()!.m_timeText.text);

        // Also when he comes back into the battle meanwhile.
        SimClient.Instance!.Input(SimMessageType.pause, null, 0, 0);
        // A paused simulation takes the window away although the player is still dead. After
        // resume it must come back by itself, without a new death.
        _client.Step();
        Assert.Null(WindowDatabase.GetWindow<ReliveCountDownWindow>());
        SimClient.Instance.Input(SimMessageType.resume, null, 0, 0);
        _client.StepUntil(static () => WindowDatabase.GetWindow<ReliveCountDownWindow>() is { IsShow: true });

        // Returning to life closes the window right away, whatever is left of the announced time.
        Players[0].SetAttr(Attr.alive, true);
        _client.Step();
        Assert.Null(WindowDatabase.GetWindow<ReliveCountDownWindow>());
    }

    [Theory]
    [InlineData(1, 2)]      // opened late: "go" comes with the end of the wait all the same
    [InlineData(9, 0)]
    public void The_count_down_is_in_time_with_the_battle(int secondsToWait, double begin)
    {
        _client.AddBundle(WindowDatabase.AssetBundlePath + "battlestartwindow",
            ("ready", nameof(TimelineAsset), """<Timeline><MotionTrack><MotionClip duration="4" /></MotionTrack></Timeline>"""),
            ("BattleStartWindow", nameof(Template), """<Node><Rect /><Director id="director" timeline="ready" playOnActivation="false" /><BattleStartWindow countDown="3" /></Node>"""));
        Begin();
        // waitTime is a point in time and not a length: the current tick time plus the seconds in
        // milliseconds.
        MatchTime.waitTime = MatchTime.currentTickTime + secondsToWait * 1000;
        WindowDatabase.ShowWindow<BattleStartWindow>();
        _client.StepUntil(static () => WindowDatabase.GetWindow<BattleStartWindow>() is { IsShow: true });
        // The director starts where it has to so that the count of 3 ends with the wait: with 1
        // second left it begins at 3 - 1 = 2, and with 9 left it begins at 0 and not before.
        Assert.Equal(begin, WindowDatabase.GetWindow<BattleStartWindow>()!.director!.InitialTime, 3);
    }

    [Fact]
    public void What_is_announced_stands_on_the_map()
    {
        _client.AddBundle("notices", ("notices", "MatchNoticeTileMapConfig", """{ "tileMapInfos": [{ "signKey": "gift", "tileMapKey": "map" }] }"""));
        var load = AssetBundleManager.LoadAssetAsync("notices", "notices", typeof(MatchNoticeTileMapConfig));
        _client.StepUntil(() => load.IsDone);
        var signs = load.GetAsset<MatchNoticeTileMapConfig>()!;
        // The configuration names its tile by key, so the picture is put in by hand: one white
        // unit is enough for the map to have something to set.
        signs.tileMapInfos[0].tile = new() { Texture = UiMesh.White, Source = new(0, 0, 1, 1), Size = new(1, 1) };
        TileMap map = null!;
        // The map and the manager have to stand before the notice's time comes, so they are added
        // together with it, ahead of the first frames.
        Begin(() =>
        {
            map = new Node().Add(new TileMap { CellSize = 100 });
            map.Node.Add(new TileMapComponent { key = "map" });
            new Node().Add(new MatchNoticeManager { tileMapConfig = signs });
            ConfigManage.Instance!.AddNotice(new() { frameTime = 100, type = "MapIcon", key = "gift", posX = 250, posZ = -50 });
        });
        // Five frames are 250 milliseconds, past the notice's time of 100. With cells of 100 the
        // position (250, -50) falls into cell (2, -1), as negative places are rounded down and not
        // towards zero.
        _room.Play(5);
        _client.StepUntil(() => map.GetTile((2, -1)) != null);
    }

    /// <summary>The battle's scene, and what it knew of the result, is gone by then.</summary>
    [Fact]
    public void The_end_leads_over_a_banner_to_the_results()
    {
        Begin();
        _client.StepUntil(static () => WindowDatabase.GetWindow<MatchInformationWindow>() is { IsShow: true });
        Change(Players[0], Attr.score, 1);
        // Plays the battle to its end without a word from the server, so the result is the one
        // that the client computes.
        _room.SendEmptyFrames(BattleRoom.TotalFrames);
        _client.StepUntil(static () => WindowDatabase.GetWindow<BattleEndWindow>() is { IsShow: true });
        _client.Step(1);
        // The banner still stands in the battle's scene, but the window of the running match is
        // already closed.
        Assert.Equal(("Isle", null), (SceneLoadManager.ActiveSceneName, WindowDatabase.GetWindow<MatchInformationWindow>()));

        WindowDatabase.GetWindow<BattleEndWindow>()!.closeButton!.Click();
        _client.StepUntil(static () => WindowDatabase.GetWindow<BattleResultFlauntWindow>() is { IsShow: true });
        // The button is bound to the window's NextAction, and pressing it leads on to the result
        // scene.
        WindowDatabase.GetWindow<BattleResultFlauntWindow>()!.Node.GetBelow<Button>()!.Click();
        _client.StepUntil(static () => WindowDatabase.GetWindow<VantriBattleResultWindow>() is { IsShow: true });
        // The simulation is gone together with its scene, so from here on the result is read from
        // BattleEndManager, which keeps it.
        Assert.Equal(("Result", false), (SceneLoadManager.ActiveSceneName, SimClientManager.HasInstance()));
        // Nobody who loses the line now needs to be told that the battle has ended.
        Assert.False(NetBattleManager.Instance.IsBattleOpen);
        var board = WindowDatabase.GetWindow<VantriBattleResultWindow>()!;
        // The first two items of the result go to the two places in the order of the list.
        Assert.Equal(BattleEndManager.result!.items!.Take(2).Select(static item => item.score.ToString()), board.matchFather.Select(static place => place!.Node.GetBelow<Label>()!.text));

        // Who has no hero on the stage still sees his result.
        WindowDatabase.ShowWindow<ShareWindow>(static card => card.ShowShare());
        _client.StepUntil(static () => WindowDatabase.GetWindow<ShareWindow>() is { IsShow: true });
        var card = WindowDatabase.GetWindow<ShareWindow>()!;
        // The form for the whole battle is active and the one for a step is not. Inactive nodes
        // have to be included, or the second would not be found.
        Assert.Equal([true, false], card.Node.GetAllBelow<ShareContentForm>(includeInactive: true).Select(static form => form.Node.Active));
        card.Close();

        // Leaving the room ends the result scene too: the client is back in the lobby and the
        // window is closed.
        _room.Close();
        _client.Step();
        Assert.Equal((GameState.Lobby, null), (_client.Game.curState, WindowDatabase.GetWindow<BattleResultWindow>()));
    }

    /// <summary>Nobody else would lead them out of the scene where nothing happens any more.</summary>
    [Fact]
    public void Who_still_loads_at_the_end_sees_the_result_too()
    {
        // There is no wait for the scene here, so the end arrives while the battle is still
        // loading and the result has to come from the attribute.
        _room.Open(BattleState.running);
        _room.Set(RoomAttr.battleResult, """{ "battleType": "Vantri", "gameTime": 60, "items": [] }""");
        _room.Set(RoomAttr.battleState, (byte)BattleState.waitStop);
        _client.StepUntil(static () => WindowDatabase.GetWindow<BattleEndWindow>() is { IsShow: true });
        Assert.Equal(60, BattleEndManager.result!.gameTime);
        // The battle that was given up says so when it has loaded.
        _client.StepUntil(() => _client.TakeErrors() != "");
    }

    [Fact]
    public void Who_is_out_of_an_escape_watches_the_others_or_leaves()
    {
        Begin(mode: BattleType.VantriEscape);
        var watching = WatchBattleManager.current!;
        // Another player's death changes the numbers but opens nothing. It takes the own player's
        // death to start the watching.
        Players[2].SetAttr(Attr.alive, false);
        Assert.Null(WindowDatabase.GetWindow<WatchBattleWindow>());
        Players[0].SetAttr(Attr.alive, false);
        _client.StepUntil(static () => WindowDatabase.GetWindow<WatchBattleWindow>() is { IsShow: true });
        // Two of four are left, and the view stays on the own player until somebody else is
        // chosen.
        Assert.Equal((2, 4, Players[0].visualID), (watching.alivePlayerCount, watching.totalPlayerCount, watching.watchTargetID));

        watching.SelectRole(Players[1].visualID);
        // Choosing a player who is out is ignored, and the view stays on the one chosen before.
        watching.SelectRole(Players[2].visualID);       // Out as well.
        Assert.Equal(Players[1].visualID, watching.watchTargetID);

        // The server's word on the own place has to be there before the exit, since the windows
        // that follow show this rank.
        _room.Tell(ServerCustom.battleStepResult, new StepResult { playerInfo = new() { uid = "", rank = 12 } }.ToJson());
        watching.ExitBattle();
        _client.StepUntil(static () => WindowDatabase.GetWindow<BattleEndWindow>() is { IsShow: true });
        Assert.Null(WindowDatabase.GetWindow<WatchBattleWindow>());
        WindowDatabase.GetWindow<BattleEndWindow>()!.closeButton!.Click();
        _client.StepUntil(static () => WindowDatabase.GetWindow<BattleResultFlauntStepWindow>() is { IsShow: true });
        // The rank is written with one picture for each digit, so 12 becomes the sprites 1 and 2.
        Assert.Equal("<sprite index=1><sprite index=2>", WindowDatabase.GetWindow<BattleResultFlauntStepWindow>()!.Node.GetBelow<Label>()!.text);
    }

    [Fact]
    public void Players_see_what_works_on_them_and_how_long_it_lasts()
    {
        Begin();
        _client.StepUntil(static () => WindowDatabase.GetWindow<BuffWindow>() is { IsShow: true });
        var row = WindowDatabase.GetWindow<BuffWindow>()!.deBuffRootTransform.Node;
        // Goes straight to the rules, with the player as both giver and receiver. The window's
        // pool holds one element, so the second buffer also shows that more are made when needed.
        foreach (var buffer in (string[])["role_soul_wait", "RebornBuff"]) Rules.Module<BufferManage>().AddBuffer(Players[0].simObjId, Players[0].simObjId, buffer);
        // The filled part of the picture is the share of time that has passed: 0.5 of 2 seconds is
        // 0.25, and 0.5 of 1 second is 0.5. Rounding to twentieths forgives small differences in
        // timing.
        _room.Play(10);
        // Half a second of two, and of one.
        Assert.Equal([0.25f, 0.5f], row.Children.Select(static node => MathF.Round(node.Get<Image>()!.fillAmount * 20) / 20));
        // After 25 frames, 1.25 seconds, the buffer of one second is over and its picture is gone.
        // The one of two seconds remains.
        _room.Play(15);
        Assert.Single(row.Children);
    }

    [Fact]
    public void What_is_given_anew_as_it_ends_is_still_seen()
    {
        Begin();
        _client.StepUntil(static () => WindowDatabase.GetWindow<BuffWindow>() is { IsShow: true });
        var (buffers, player) = (Rules.Module<BufferManage>(), Players[0].simObjId);
        buffers.AddBuffer(player, player, "RebornBuff");
        _room.Play(10);
        // Taken and given again with no frame between, so the window hears of the end and the new
        // start together. It must not drop the new picture with the old one.
        buffers.RemoveBuffer(player, "RebornBuff");
        buffers.AddBuffer(player, player, "RebornBuff");
        // Counted from the second giving, 15 frames are 0.75 of its second. Counted from the first
        // it would be 1.25 seconds, and nothing would be left to see.
        _room.Play(15);
        var shown = Assert.Single(WindowDatabase.GetWindow<BuffWindow>()!.deBuffRootTransform.Node.Children);
        Assert.Equal(0.75f, MathF.Round(shown.Get<Image>()!.fillAmount * 20) / 20);
    }
}
