using Skarn.Net;
using Skarn.Server;

namespace Skarn.Scenarios;

/// <summary>Somebody who clicks twice on everything, in every window that he finds his way to.</summary>
public sealed class WindowTests : IDisposable
{
    /// <summary>These lead into a battle, to the training ground, and to a window that is open already.</summary>
    static readonly string[] Exits = ["SelectMatchWindow/", "/Try ", "Season prizes"];

    readonly string _folder = Directory.CreateTempSubdirectory("skarn-windows-").FullName;
    readonly SteppedClock _clock = new();
    readonly GameServer _server;
    readonly dynamic _player;
    readonly List<string> _faults = [];
    readonly HashSet<string> _seen = [];

    public WindowTests()
    {
        var keys = Path.Combine(_folder, "keys.json");
        _server = new(new() { Folder = Path.Combine(_folder, "server"), ShowsGuides = false, Keys = Keys.Load(keys), GameMasters = ["Ann"], ConfirmTime = 0 }, _clock);
        _player = new ProgramMemory().Create<HomePlayer>(_folder, keys, _server.Port(NetType.Udp), "");
        Until(() => Windows.Contains("MainWindow") && _player.KnowsBattles);
        Give("Gold", 100_000, "Gems", 100_000, "JewelPiece", 10_000, "JewelTicket", 100, "Experience", 60_000);
        _player.HideConsole();
    }

    public void Dispose()
    {
        _server.Dispose();
        _player.End();
        Directory.Delete(_folder, recursive: true);
    }

    string[] Windows => ((string)_player.Windows).Split(' ');

    /// <summary>A frame of a slow machine: there are many.</summary>
    void Pass()
    {
        if (!_player.IsLoading) _clock.Advance(40);
        _server.Update();
        _player.Step(0.04f);
        FineSleep.OneMillisecond();
    }

    void Until(Func<bool> done)
    {
        for (var step = 0; !done(); step++)
        {
            Assert.True(step < 30_000, $"It never happens: {_player.GameState}, {_player.Windows}");
            Pass();
        }
    }

    /// <summary>Until what was pressed has shown all that it does.</summary>
    void Settle(int steps = 18)
    {
        for (var rest = steps; rest > 0; rest--)
        {
            Pass();
            if (!IsWaiting) continue;
            Until(() => !IsWaiting);
            rest = steps;
        }
    }

    /// <summary>While the game itself says so there is nothing to try, and the back key would mean something else a moment later.</summary>
    bool IsWaiting => _player.IsLoading || _player.Top == "WaitingBox";

    void Click()
    {
        _player.Press();
        Pass();
        _player.Release();
        Pass();
        Pass();
    }

    void Give(params object[] gifts)
    {
        object[] command = ["player", "give", .. gifts];
        _player.Command(command);
        Until(() => Windows.Contains("ReceiveShowWindow"));
        SeeGifts();
    }

    void SeeGifts()
    {
        // Others may come while the player looks around again.
        do
        {
            for (var taps = 0; Windows.Contains("ReceiveShowWindow"); taps++)
            {
                Assert.True(taps < 5000, "The gifts never end.");
                _player.PointAtMiddle();
                Click();
            }
            Settle();
        }
        while (Windows.Contains("ReceiveShowWindow"));
    }

    [Fact]
    public void Whoever_clicks_twice_on_anything_loses_nothing_and_finds_his_way_back()
    {
        Explore([]);
        Assert.Equal("", string.Join('\n', _faults));
        Assert.True(_seen.Count > 20, $"Only {string.Join(' ', _seen)}");
    }

    /// <summary>Tries all that the top window has, until it has closed. At home there is nothing to close.</summary>
    void Explore(string[] way)
    {
        string top = _player.Top;
        way = [.. way, top];
        _seen.Add(top);
        for (var closes = 0; (string)_player.Top == top;)
        {
            SeeGifts();
            if ((string)_player.PointAtNext() is not "" and var button)
            {
                if (!Array.Exists(Exits, button.Contains)) Try(button, way);
            }
            else if (way.Length == 1)
            {
                return;
            }
            else
            {
                // Panels in the window go first.
                Assert.True(closes++ < 20, $"{top} stays");
                Close();
            }
        }
    }

    void Try(string button, string[] way)
    {
        string view = _player.View;
        long[] before = _player.Possessions;
        Click();
        Click();
        Settle();
        SeeGifts();
        long[] after = _player.Possessions;
        if (after.Zip(before).Any(static pair => pair.First < pair.Second)) _faults.Add($"{button} costs something: {string.Join(' ', before)} -> {string.Join(' ', after)}");
        // Many open nothing, and some close their own window.
        if (way.Contains((string)_player.Top)) return;
        Explore(way);
        Await(() => (string)_player.View == view);
        if ((string)_player.View != view) _faults.Add($"{button} does not lead back: {view} -> {_player.View}");
    }

    void Close()
    {
        if (_player.PointAtClose())
        {
            Click();
        }
        else
        {
            _player.PressBack();
            Pass();
            _player.ReleaseBack();
        }
        Settle();
        SeeGifts();
    }

    /// <summary>Clicks on a button of the top window.</summary>
    void Press(string button, int times = 2)
    {
        Assert.True((bool)_player.PointAt(button), $"{_player.Top} has no {button}, but\n{_player.ButtonNames}");
        for (; times > 0; times--) Click();
        Settle();
        SeeGifts();
    }

    /// <summary>On a busy machine the server's answer may take longer than anything that the player sees.</summary>
    void Await(Func<bool> done)
    {
        for (var rest = 1000; rest > 0 && !done(); rest--)
        {
            Pass();
            SeeGifts();
        }
    }

    /// <summary>Of gold, gems, shards and tickets.</summary>
    void Costs(string cost, Action act)
    {
        long[] before = _player.Possessions;
        string Cost() => string.Join(' ', before.Zip((long[])_player.Possessions, static (had, has) => had - has).Take(4));
        act();
        Await(() => Cost().StartsWith(cost));
        Assert.StartsWith(cost, Cost());
    }

    [Fact]
    public void Whoever_clicks_twice_on_what_costs_something_is_asked_and_pays_once()
    {
        Press("'Shop'");
        Costs("0 0 0 0", () => Press("Price '450'"));
        Costs("450 0 0 0", () => Press("Price 'Buy'"));
        Press("Close");

        Give("LimeFreshJewel", 3, "RaspberrySharpJewel", 2);
        Press("'Jewels'");
        Press("'Bag'");
        Costs("0 0 0 0", () => Press("'Sell whole levels'"));
        Press("'Level 3'", times: 1);
        Costs("0 0 0 0", () => Press("Button 'Sell'"));
        Costs("0 0 -", () => Press("Button 'Sell'"));
        Press("Button ''");
        Press("'Draw'");
        Costs("0 0 0 10", () => Press("'Ten at once'"));
        Press("JewelWindow/Close");

        Press("Settings");
        Press("'Tell us'");
        Press("'Cancel'");
        Assert.Equal("SettingWindow", _player.Top);
        Assert.True((bool)_player.IsOnline);
    }

    [Fact]
    public void Whoever_goes_from_a_hero_to_the_shop_comes_back_to_him()
    {
        Press("'Heroes'");
        Press("'Crumb'");
        Press("'Skins'");
        // Beside the middle: the first press brings it there.
        Press("'To the shop'", times: 1);
        Assert.Equal("HeroShowWindow", _player.Top);
        string view = _player.View;
        Press("'To the shop'");
        Assert.Equal("OnlineStoreWindow", _player.Top);
        Press("Close");
        Assert.Equal(("HeroShowWindow", view), ((string)_player.Top, (string)_player.View));
        // Also the same card is in the middle.
        Press("'To the shop'", times: 1);
        Assert.Equal("OnlineStoreWindow", _player.Top);
        Press("Close");
        Press("Back");
        Assert.Equal("HeroWindow", _player.Top);
        Press("Close");
        Assert.Equal("MainWindow", _player.Top);
    }
}
