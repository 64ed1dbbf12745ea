using System.Runtime.CompilerServices;
using Skarn.Net;

namespace Skarn.Client.Tests;

public sealed class HomeTests : IDisposable
{
    readonly TestClient _client = new();
    readonly TestLobby _lobby = new();

    public HomeTests()
    {
        _client.AddBuilt("scenes/lobby");
        _client.AddBuilt("windows/mainwindow");
        _client.AddBuilt("windows/changenamewindow");
        _client.AddBuilt("windows/matchtimewindow");
        _client.LoadTexts("PlayerLevel=Lv {0}");
    }

    public void Dispose()
    {
        _client.Dispose();
        _lobby.Dispose();
    }

    static string Shown
    {
        get
        {
            var home = WindowDatabase.GetWindow<MainWindow>()!;
            var money = home.Node.GetAllBelow<CapitalControl>().Select(static control => control.valueText!.text);
            return $"{(!home.play.Node.Active ? "waiting " : "")}{home.nameText.text} {home.levelText.text} {home.expBar.slider!.value}/{home.expBar.slider.maxValue} {string.Join(' ', money)}";
        }
    }

    static void Set(string name, int level, int exp, long gold, long gems, QueueState queue)
    {
        foreach (var (attribute, value) in ((string, VarData)[])[(PlayerAttr.name, name), (PlayerAttr.level, level), (PlayerAttr.exp, exp), (PlayerAttr.upgradeExp, 100), (CapitalName.gold, gold), (CapitalName.nobind, gems), (PlayerAttr.queueState, (byte)queue)])
        {
            if (!TestLobby.Player.ExistsAttr(attribute)) TestLobby.Player.AddAttr(attribute, value.nType);
            TestLobby.Player.SetAttr(attribute, value);
        }
    }

    [Fact]
    public void Home_shows_at_once_what_the_player_has_also_after_a_reconnect()
    {
        _lobby.Enter();
        _client.StepUntil(static () => WindowDatabase.GetWindow<MainWindow>() is { IsShow: true });
        Set("<b>Ann", 3, 40, 5_000_000_000, 20, QueueState.matching);
        Assert.Equal("waiting ‹b>Ann Lv 3 40/100 5000000000 20", Shown);

        _lobby.Break();
        _lobby.Until(NetStatus.connecting);
        _lobby.LetIn();
        Set("Ann", 4, 10, 7, 8, QueueState.none);
        Assert.Equal("Ann Lv 4 10/100 7 8", Shown);
        Assert.Contains("网络错误", _client.TakeErrors());
    }

    /// <summary>Such as why his battle is not there.</summary>
    [Fact]
    public void What_the_server_says_at_the_entry_can_still_be_read_in_the_lobby()
    {
        _client.AddMessageBox();
        _lobby.Enter();
        _lobby.Say(ServerMessage.info, static writer =>
        {
            writer.WriteInt8((byte)NetClient.InfoType.messageBox);
            writer.WriteString("gone");
        });
        _lobby.Until(static () => TestClient.Boxes.Any());
        _client.StepUntil(static () => WindowDatabase.GetWindow<MainWindow>() is { IsShow: true });
        Assert.Equal("gone", Assert.Single(TestClient.Boxes).Message1!.text);
    }

    /// <summary>With it goes the whole window that it served.</summary>
    [Fact]
    public void Whoever_has_stopped_to_watch_the_player_is_forgotten()
    {
        _lobby.Enter();
        Set("Ann", 3, 40, 50, 20, QueueState.none);
        var watcher = Watch();
        GC.Collect();
        Assert.False(watcher.IsAlive);

        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference Watch()
        {
            var window = new List<QxObject>();
            var watch = new PlayerWatch(window.Add, PlayerAttr.level, PlayerAttr.exp);
            watch.Begin();
            Assert.Single(window);
            watch.End();
            return new(window);
        }
    }
}
