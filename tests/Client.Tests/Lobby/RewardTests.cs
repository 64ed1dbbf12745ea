/*
 * Taps through the window that shows received gifts and checks their order, their callbacks and
 * the moments when they may appear. Gifts come in two ways: directly through
 * ReceiveShowWindow.Show, or as notices of the test lobby that Give sends. The tests then step the
 * client by hand until the window opens, and Tap notes the amounts on show in _seen. Callbacks
 * write their own words into the same list, so one joined string proves the order of both.
 */
using Skarn.Net;
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class RewardTests : IDisposable
{
    readonly TestClient _client = new();
    readonly TestLobby _lobby = new();
    readonly List<string> _seen = [];

    public RewardTests()
    {
        foreach (var bundle in (string[])["scenes/lobby", "windows/mainwindow", "windows/changenamewindow", "windows/receiveshowwindow", "windows/selectwindow"]) _client.AddBuilt(bundle);
        _client.AddBundle("scenes/ready", ("Ready", nameof(Template), "<Scene />"));
        _lobby.Enter();
    }

    public void Dispose()
    {
        _client.Dispose();
        _lobby.Dispose();
    }

    static ReceiveShowWindow? Window => WindowDatabase.GetWindow<ReceiveShowWindow>();

    /// <summary>
    /// False as long as there is no window at all, and also when there is one that is hidden.
    /// </summary>
    static bool IsOpen => Window is { IsShow: true };

    void Enter(string scene)
    {
        SceneLoadManager.LoadScene(scene);
        _client.StepUntil(() => SceneLoadManager.IsDone && SceneLoadManager.ActiveSceneName == scene);
    }

    /// <summary>
    /// The second message is only a marker. Its handler runs after the notice sent before it was
    /// handled, so when this returns the notice has arrived, even if no window may open yet.
    /// </summary>
    void Give(params VarData[] notice)
    {
        var isTold = false;
        NetManager.Instance.regCustomHandler(ServerCustom.GM_helpInfos, _ => isTold = true);
        _lobby.SayCustom((int)ServerCustom.ObtainItemNoyice, notice);
        _lobby.SayCustom((int)ServerCustom.GM_helpInfos);
        _lobby.Until(() => isTold);
    }

    /// <summary>Notes how many of something are shown, and taps.</summary>
    void Tap(float pause)
    {
        _client.Step(pause);
        // The step itself may have ended the closing of the window, and then there is nothing left
        // to read or click.
        if (!IsOpen) return;
        var amounts = Window!.Node.GetAllBelow<Label>().Select(static label => label.text).Where(static text => text.StartsWith('x'));
        var seen = string.Join('+', amounts);
        // While the window closes, the last ones are still there.
        if (seen != "" && _seen.FindLast(static text => text.StartsWith('x')) != seen) _seen.Add(seen);
        Window.Node.GetBelow<ReceiveShowBehaviour>()?.Get<Button>()!.Click();
    }

    void TapThrough(float pause)
    {
        // The limit turns a window that never closes into a failure instead of an endless loop.
        for (var taps = 0; IsOpen; taps++)
        {
            Assert.True(taps < 200, "It never ends.");
            Tap(pause);
        }
    }

    [Theory]
    [InlineData(0.04f)]
    [InlineData(3)]
    public void Gifts_follow_one_another_however_fast_they_are_tapped_through(float pause)
    {
        Enter("Lobby");
        ReceiveShowWindow.Show([new ReceiveRewardItemData("Gold", 1), null, new ReceiveRewardItemData("Gold", 2)], () => _seen.Add("first"));
        _client.StepUntil(() => IsOpen);
        // Every gift takes four values: item, amount, kind as a byte, and a source. This notice
        // holds two boxes, the first with 3 and 4, the second with 6. The first box ends with both
        // together, which is the x3+x4 below.
        Give("WelcomeGift", 1, (byte)VisualType.box, "", "Gold", 3, (byte)VisualType.capital, "WelcomeGift", "Gems", 4, (byte)VisualType.capital, "WelcomeGift",
            "WelcomeGift", 1, (byte)VisualType.box, "", "Gold", 6, (byte)VisualType.capital, "WelcomeGift");
        // An empty list shows nothing, but its callback still waits for its turn. The gift of 5
        // which that callback asks for therefore comes after the boxes.
        ReceiveShowWindow.Show([], () => ReceiveShowWindow.Show([new ReceiveRewardItemData("Gold", 5)], () => _seen.Add("last")));
        TapThrough(pause);
        _client.Step(0.1f);
        TapThrough(pause);
        Assert.Equal("x1 x2 first x3 x4 x3+x4 x6 x5 last", string.Join(' ', _seen));
    }

    /// <summary>Each is a view of its own, which the last tap on the one before has brought under the finger.</summary>
    [Fact]
    public void Every_tap_on_a_gift_counts()
    {
        Enter("Lobby");
        ReceiveShowWindow.Show([new ReceiveRewardItemData("Gold", 1), new ReceiveRewardItemData("Gold", 2), new ReceiveRewardItemData("Gold", 3)], null);
        _client.StepUntil(() => IsOpen);
        // Three gifts take two taps each, so a single lost tap would leave the window open after
        // the sixth.
        for (var taps = 0; taps < 6; taps++)        // One ends what moves, the next one goes on.
        {
            _client.Step(0.2f);
            _client.Tap(Window!.Node.GetBelow<ReceiveShowBehaviour>()!.Node);
        }
        _client.Step(1);
        Assert.False(IsOpen);
    }

    /// <summary>Else players would look for the skin that they were promised.</summary>
    [Fact]
    public void Who_gets_money_for_what_he_has_already_reads_why()
    {
        _client.LoadTexts("InsteadOf=for {0}");
        Enter("Lobby");
        // The last value names the skin in whose place the money is given.
        Give("Gems", 80, (byte)VisualType.capital, "SkinBao");
        _client.StepUntil(() => IsOpen);
        _client.Step(1);
        Assert.Contains(Window!.Node.GetAllBelow<Label>(), static label => label.text.Contains("<br>for "));
    }

    [Fact]
    public void Gifts_wait_until_the_player_is_at_home()
    {
        // The lobby's scene, which knows all items, is still on its way.
        Give("Gold", 1, (byte)VisualType.capital, "", "Gold", 2, (byte)VisualType.capital, "");
        Assert.False(IsOpen);
        _client.StepUntil(() => IsOpen);
        // A single tap notes x1 and goes on, so the second gift has not been noted when the battle
        // comes.
        Tap(3);

        // A battle has been found.
        _client.Game.ChangeState(GameState.ReadyBattle);
        Give("Gold", 3, (byte)VisualType.capital, "");
        _client.StepUntil(() => SceneLoadManager.IsDone);
        _client.Step(1);
        Assert.False(IsOpen);

        _client.Game.ChangeState(GameState.Lobby);
        _client.StepUntil(() => IsOpen);
        TapThrough(3);
        Assert.Equal("x1 x2 x3", string.Join(' ', _seen));
    }

    [Fact]
    public void New_players_are_asked_for_a_name_after_their_gift()
    {
        Give("Gold", 1, (byte)VisualType.capital, "");
        _client.StepUntil(() => IsOpen);
        _client.Step(1);
        // Null means that the window has not even been made, not just that it is hidden.
        Assert.Null(WindowDatabase.GetWindow<ChangeNameWindow>());
        TapThrough(3);
        _client.StepUntil(static () => WindowDatabase.GetWindow<ChangeNameWindow>() is { IsShow: true });
    }
}
