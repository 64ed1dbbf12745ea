/*
 * Checks the game's changes of state, its reading of the web api's answer and the way Escape leads
 * to quitting. The constructor supplies an empty scene for the states Update, Login and Lobby and
 * records each change the game announces, so a test can compare the order and number of changes.
 */
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class GameStateTests : IDisposable
{
    readonly TestClient _client = new();
    readonly List<(GameState, GameState)> _changes = [];

    public GameStateTests()
    {
        // The bundle's name is in lower case, while the scene inside keeps the spelling of the
        // state.
        foreach (var scene in (string[])["Update", "Login", "Lobby"]) _client.AddBundle("scenes/" + scene.ToLowerInvariant(), (scene, nameof(Template), "<Scene />"));
        _client.Game.OnGameStateChanged += (from, to) => _changes.Add((from, to));
    }

    public void Dispose() => _client.Dispose();

    [Fact]
    public void A_wanted_update_goes_before_the_login()
    {
        DlcManager.needRestartUpdate = true;
        _client.Game.ChangeState(GameState.Login);
        Assert.Equal([(GameState.Login, GameState.Update), (GameState.Train, GameState.Update)], _changes);

        // The first wish for Login was turned into Update; this one gets through. The next asks
        // for the state already held and announces nothing, which makes three changes in all.
        _client.Game.ChangeState(GameState.Login);
        _client.Game.ChangeState(GameState.Login);
        Assert.Equal(GameState.Login, _client.Game.curState);
        Assert.Equal(3, _changes.Count);
    }

    /// <summary>
    /// The address listed for the game's own channel is taken. Without one the old address stays,
    /// though the answer counts as used; only an answer that cannot be parsed gives false and an
    /// error.
    /// </summary>
    [Theory]
    [InlineData("""{ "updateurl": { "shop": "http://new", "other": "http://old" } }""", true, "http://new")]
    [InlineData("""{ "updateurl": { "other": "http://old" } }""", true, "http://here")]
    [InlineData("{}", true, "http://here")]
    [InlineData("<html>", false, "http://here")]
    public void The_web_api_says_where_the_newest_client_is(string answer, bool isUsed, string address)
    {
        (_client.Game.channelTag, _client.Game.updateUrl) = ("shop", "http://here");
        Assert.Equal(isUsed, _client.Game.RefreshSafeData(answer));
        Assert.Equal(address, _client.Game.updateUrl);
        Assert.Equal(isUsed, _client.TakeErrors() == "");
    }

    [Fact]
    public void Escape_asks_before_the_game_ends_and_takes_the_question_back()
    {
        _client.AddMessageBox();
        PressEscape();
        Assert.Single(TestClient.Boxes, static box => box.IsShow);
        PressEscape();
        Assert.DoesNotContain(TestClient.Boxes, static box => box.IsShow);
        Assert.False(Application.WantsToQuit);

        PressEscape();
        Answer(TestClient.Boxes.Single(static box => box.IsShow), DialogResult.Yes);
        Assert.True(Application.WantsToQuit);
    }

    static void Answer(MessageBox box, DialogResult result)
    {
        // The result has to be set before Close, which ends the question with it.
        box.DialogResult = result;
        box.Close();
    }

    /// <summary>
    /// A step follows each event, so the game sees the key go down and come up again, and the next
    /// call counts as a new press.
    /// </summary>
    void PressEscape()
    {
        InputFeed.KeyDown(Key.Escape);
        _client.Step();
        InputFeed.KeyUp(Key.Escape);
        _client.Step();
    }
}
