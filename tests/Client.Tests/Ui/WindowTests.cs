/*
 * Drives windows and screens through WindowDatabase and checks what they do as the test client
 * steps time forward. NotedWindow writes a word to a static list at the stages of its life, and
 * Take hands those words over as one string and empties the list, so a string such as "init show
 * +NotedWindow shown" proves both the events and their order. The constructor adds the static show
 * and close events to that list as "+" and "-" entries. Because notes and the Refuses switch are
 * static, they outlive one test and are reset around it.
 */
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class WindowTests : IDisposable
{
    const string Plain = "<Node><Rect /><NotedWindow /></Node>";

    readonly TestClient _client = new();

    public WindowTests()
    {
        // Notes left by an earlier test would otherwise stand in front of this test's first
        // string.
        NotedWindow.Take();
        Window.ShowEvent += static name => NotedWindow.Notes.Add("+" + name);
        Window.CloseEvent += static name => NotedWindow.Notes.Add("-" + name);
    }

    public void Dispose()
    {
        // A test can end, or fail, with Refuses still set, and the next test's windows would then
        // refuse to open.
        NotedWindow.Refuses = false;
        _client.Dispose();
    }

    /// <summary>
    /// A refused show still creates the window: "init" is noted but the node stays inactive. A
    /// refused close likewise leaves IsShow true. Repeating Show or Close on a window already in
    /// that state adds no second set of notes.
    /// </summary>
    [Fact]
    public void A_window_opens_and_closes_at_once_and_can_refuse_both()
    {
        _client.AddWindow<NotedWindow>(Plain);
        NotedWindow.Refuses = true;
        WindowDatabase.ShowWindow<NotedWindow>();
        var window = WindowDatabase.GetWindow<NotedWindow>()!;
        Assert.Equal(("init", false), (NotedWindow.Take(), window.Node.Active));

        NotedWindow.Refuses = false;
        window.Show();
        window.Show();
        Assert.Equal(("show +NotedWindow shown", true), (NotedWindow.Take(), window.Node.Active));

        NotedWindow.Refuses = true;
        window.Close();
        Assert.True(window.IsShow);
        NotedWindow.Refuses = false;
        window.Close();
        window.Close();
        // The note "shut" belongs to the window's destruction, so the step comes before the notes
        // are read. Windows made with closeAutoDestroy false end at "closed" without it.
        _client.Step();
        Assert.Equal("close -NotedWindow closed shut", NotedWindow.Take());
        Assert.Null(WindowDatabase.GetWindow<NotedWindow>());
    }

    /// <summary>
    /// The show timeline lasts 0.5 s, so nothing is noted at 0.4 s and "shown" comes by 0.6 s. On
    /// the second show, None plays the timeline again and "shown" comes later, while Hold counts as
    /// shown at once and has nothing left to note.
    /// </summary>
    [Theory]
    [InlineData(DirectorWrap.None, "show +NotedWindow", "shown")]
    [InlineData(DirectorWrap.Hold, "show +NotedWindow shown", "")]
    public void A_show_timeline_plays_each_time_unless_it_holds_its_end(DirectorWrap wrap, string atSecondShow, string later)
    {
        var window = AddMovingWindow();
        window.showPlayable = AddDirector(window, wrap);
        window.Show();
        Assert.Equal("init show +NotedWindow", NotedWindow.Take());
        _client.Step(0.4f);
        Assert.Equal("", NotedWindow.Take());
        _client.Step(0.2f);
        Assert.Equal("shown", NotedWindow.Take());

        window.Close();
        // Drops the closing notes, so that the next string holds the second show alone.
        NotedWindow.Take();
        window.Show();
        Assert.Equal(atSecondShow, NotedWindow.Take());
        _client.Step(0.6f);
        Assert.Equal(later, NotedWindow.Take());
    }

    /// <summary>
    /// Closes at 0.2 s of a 0.5 s opening, then steps to 0.8 s, well past the point where the
    /// timeline would have ended. "shown" must be missing from the notes, for either wrap.
    /// </summary>
    [Theory]
    [InlineData(DirectorWrap.None)]
    [InlineData(DirectorWrap.Hold)]
    public void A_window_that_closes_while_it_opens_was_never_quite_shown(DirectorWrap wrap)
    {
        var window = AddMovingWindow();
        window.showPlayable = AddDirector(window, wrap);
        window.Show();
        _client.Step(0.2f);
        window.Close();
        _client.Step(0.6f);
        Assert.Equal("init show +NotedWindow close -NotedWindow closed", NotedWindow.Take());
    }

    /// <summary>
    /// Close notes "close -NotedWindow" at once, but the node stays active while the 0.5 s timeline
    /// runs: still there at 0.4 s, "closed" and inactive at 0.6 s.
    /// </summary>
    [Fact]
    public void A_closing_window_stands_until_its_timeline_ends()
    {
        var window = AddMovingWindow();
        window.closePlayable = AddDirector(window, DirectorWrap.None);
        window.playingPlayable = AddDirector(window, DirectorWrap.None);
        window.Show();
        _client.Step(1.2f);
        // The timeline is 0.5 s long and does not hold its end, yet it still plays after 1.2 s, so
        // the window must keep starting it again while it stands open.
        Assert.True(window.playingPlayable.IsPlaying);
        NotedWindow.Take();

        window.Close();
        _client.Step(0.4f);
        Assert.Equal(("close -NotedWindow", true), (NotedWindow.Take(), window.Node.Active));
        _client.Step(0.2f);
        Assert.Equal(("closed", false), (NotedWindow.Take(), window.Node.Active));
    }

    /// <summary>
    /// Sets closeAutoDestroy to false so that the same window can be closed and shown again. Taking
    /// the notes here does not lose "init", which is written at the first Show and not when the
    /// component is added.
    /// </summary>
    static NotedWindow AddMovingWindow()
    {
        var window = new Node("NotedWindow").Add(new NotedWindow { closeAutoDestroy = false });
        NotedWindow.Take();
        return window;
    }

    /// <summary>
    /// The single clip gives the timeline its length of 0.5 s, the figure that the step times in
    /// the tests are chosen around.
    /// </summary>
    static Director AddDirector(Window window, DirectorWrap wrap)
    {
        var timeline = new TimelineAsset { Tracks = { new TimelineTrack { Clips = { new ActivationClip { Duration = 0.5 } } } } };
        return new Node("Timeline", window.Node).Add(new Director { Timeline = timeline, Wrap = wrap });
    }

    [Fact]
    public void Only_the_top_screen_is_shown()
    {
        _client.AddWindow<FirstScreen>("<Node><Rect /><FirstScreen closeAutoDestroy='false' /></Node>");
        _client.AddWindow<SecondScreen>("<Node><Rect /><SecondScreen /></Node>");
        WindowDatabase.ShowScreen<FirstScreen>();
        WindowDatabase.ShowScreen<SecondScreen>();
        var first = WindowDatabase.GetWindow<FirstScreen>()!;
        var second = WindowDatabase.GetWindow<SecondScreen>()!;
        // Showing a second screen hides the first but does not destroy it, so both can still be
        // looked up.
        Assert.Equal((false, true), (first.IsShow, second.IsShow));

        // A covered screen does not go, the one on top makes room.
        first.TryClose();
        Assert.True(second.IsShow);
        // Closing the screen on top uncovers the one below, which turns the pair from (false,
        // true) into (true, false).
        second.TryClose();
        Assert.Equal((true, false), (first.IsShow, second.IsShow));
    }

    /// <summary>From the lowest to the one on top.</summary>
    static string Shown => string.Join(' ', WindowDatabase.GetCanvs(0)!.Node.Children.Where(static node => node.Active).Select(static node => node.Name));

    /// <summary>
    /// Screens and windows share one canvas, and the order of its children decides what covers
    /// what. The test follows that order while a second screen comes and goes.
    /// </summary>
    [Fact]
    public void Who_leaves_a_screen_is_where_he_was()
    {
        _client.AddWindow<FirstScreen>("<Node><Rect /><FirstScreen /></Node>");
        _client.AddWindow<SecondScreen>("<Node><Rect /><SecondScreen /></Node>");
        _client.AddWindow<NotedWindow>(Plain);
        _client.AddWindow<DescriptionWindow>("<Node><Rect /><DescriptionWindow /></Node>");
        // An invitation was faster than the home.
        WindowDatabase.ShowWindow<NotedWindow>();
        // The screen is shown after the window and still goes beneath it.
        WindowDatabase.ShowScreen<FirstScreen>();
        Assert.Equal("FirstScreen NotedWindow", Shown);

        WindowDatabase.ShowWindow<DescriptionWindow>();
        // Showing a window that is already open lifts it to the top, so it changes places with
        // DescriptionWindow.
        WindowDatabase.ShowWindow<NotedWindow>();
        Assert.Equal("FirstScreen DescriptionWindow NotedWindow", Shown);

        var first = WindowDatabase.GetWindow<FirstScreen>()!;
        WindowDatabase.ShowScreen<SecondScreen>();
        _client.Step();
        // The new screen goes above the open windows, and the covered one drops out of the list
        // because its node is inactive. On return it takes its old place at the bottom, as the
        // same object and not a new one.
        Assert.Equal("DescriptionWindow NotedWindow SecondScreen", Shown);
        WindowDatabase.GetWindow<SecondScreen>()!.TryClose();
        _client.Step();
        Assert.Equal("FirstScreen DescriptionWindow NotedWindow", Shown);
        Assert.Same(first, WindowDatabase.GetWindow<FirstScreen>());

        // Whoever closes all does not find them again.
        WindowDatabase.ShowScreen<SecondScreen>();
        // This also forgets the covered screen instead of bringing it back, so the reference kept
        // in first turns false.
        WindowDatabase.CloseAllScreen();
        _client.Step();
        Assert.False(first);
    }

    /// <summary>
    /// A change of game state closes the open windows and removes their canvas and their prefabs.
    /// The canvas is fetched beforehand because the window can no longer be asked for it
    /// afterwards.
    /// </summary>
    [Fact]
    public void Windows_go_with_their_game_state()
    {
        _client.AddWindow<NotedWindow>(Plain);
        WindowDatabase.ShowWindow<NotedWindow>();
        var canvas = WindowDatabase.GetWindow<NotedWindow>()!.canvas;
        NotedWindow.Take();

        _client.Game.ChangeState(GameState.InBattle);
        _client.Step();
        Assert.Equal("close -NotedWindow closed shut", NotedWindow.Take());
        Assert.False(canvas);
        Assert.Null(WindowDatabase.GetPrefab(nameof(NotedWindow)));
    }

    /// <summary>
    /// Windows given with AddBundle need several steps to load, whereas those given with AddWindow
    /// are there as soon as ShowWindow returns. That leaves time to change the state between
    /// request and arrival.
    /// </summary>
    [Fact]
    public void A_window_that_is_still_being_loaded_does_not_follow_into_the_next_game_state()
    {
        _client.AddBundle("windows/notedwindow", ("NotedWindow", nameof(Template), Plain));
        _client.AddBundle("windows/firstscreen", ("FirstScreen", nameof(Template), "<Node><Rect /><FirstScreen /></Node>"));
        WindowDatabase.ShowWindow<NotedWindow>();
        WindowDatabase.ShowScreen<FirstScreen>();
        _client.Game.ChangeState(GameState.InBattle);
        _client.StepUntil(static () => !AssetBundleManager.IsLoading);
        // Gives requests that finish late a chance to open something; without it an empty list
        // would prove little.
        _client.Step(0.1f);
        Assert.Empty(WindowDatabase.GetWindowList());

        // There it can be asked for again.
        WindowDatabase.ShowWindow<NotedWindow>();
        _client.StepUntil(static () => WindowDatabase.GetWindow<NotedWindow>() is { IsShow: true });
    }

    /// <summary>
    /// Closing during the load cancels the showing and its callback but not the load: the window
    /// arrives with no notes, not even "init".
    /// </summary>
    [Fact]
    public void A_window_is_loaded_once_and_shown_only_if_nobody_closed_it_meanwhile()
    {
        _client.AddBundle("windows/notedwindow", ("NotedWindow", nameof(Template), Plain));
        WindowDatabase.ShowWindow<NotedWindow>(_ => NotedWindow.Notes.Add("first"));
        WindowDatabase.CloseWindow<NotedWindow>();
        _client.StepUntil(() => WindowDatabase.GetWindow<NotedWindow>());
        Assert.Equal("", NotedWindow.Take());

        WindowDatabase.GetWindow<NotedWindow>()!.Node.Destroy();
        // With the window and its prefab gone, the next request has to load again instead of
        // finding them ready.
        WindowDatabase.GetPrefabList(GameState.Train).Clear();
        _client.Step();
        NotedWindow.Take();
        WindowDatabase.ShowWindow<NotedWindow>(_ => NotedWindow.Notes.Add("second"));
        WindowDatabase.ShowWindow<NotedWindow>(_ => NotedWindow.Notes.Add("third"));
        _client.StepUntil(() => WindowDatabase.GetWindow<NotedWindow>());
        // Two requests during one load open the window once. The callback of the first request
        // runs, after "shown", and the one given with the second does not.
        Assert.Equal("init show +NotedWindow shown second", NotedWindow.Take());
    }

    [Fact]
    public void Buttons_open_and_close_windows_without_code()
    {
        _client.AddWindow<NotedWindow>("<Node><Rect /><NotedWindow /><Node name='Close'><Rect /><Image /><Button /><WindowCloseButtonControl /></Node></Node>");
        var button = WindowDatabase.CreateRectTransform("Open", 0, null).Node;
        button.Add<Image>();
        button.Add<Button>();
        button.Add(new WindowShowButtonControl { windowName = "NotedWindow", enableDataKey = "Allowed" });
        // The provider has no value for "Allowed", so the button does nothing when tapped. Binding
        // null in its place lets the same tap open the window.
        new BindableDataProvider().BindDataToGameObject(button);
        _client.Tap(button);
        Assert.Null(WindowDatabase.GetWindow<NotedWindow>());
        BindableDataExtension.BindDataToGameObject(null, button);
        _client.Tap(button);
        // The close button stands where the other one does: nobody means both by a double click.
        var close = WindowDatabase.GetWindow<NotedWindow>()!.Node.Find("Close")!;
        _client.Tap(close);
        Assert.NotNull(WindowDatabase.GetWindow<NotedWindow>());
        _client.Step(0.3f);
        _client.Tap(close);
        Assert.Null(WindowDatabase.GetWindow<NotedWindow>());
    }

    /// <summary>
    /// The two rectangles lie 600 apart so that a tap on one cannot meet the other. A press on
    /// something listed in clickObjs leaves the menu open, and a press on anything else switches
    /// its node off.
    /// </summary>
    [Fact]
    public void A_menu_goes_when_the_player_presses_elsewhere()
    {
        var kept = WindowDatabase.CreateRectTransform("Kept", 0, rect => rect.x = -300).Node;
        var other = WindowDatabase.CreateRectTransform("Other", 0, rect => rect.x = 300).Node;
        kept.Add<Image>();
        other.Add<Image>();
        var menu = new Node("Menu").Add(new NotClickedClose { clickObjs = [kept] }).Node;
        _client.Tap(kept);
        Assert.True(menu.Active);
        _client.Tap(other);
        Assert.False(menu.Active);
    }

    /// <summary>
    /// The UI layer stays off the camera while at least one TopUIController is active, so switching
    /// off the first of two changes nothing yet.
    /// </summary>
    [Fact]
    public void Something_on_top_hides_the_ordinary_ui()
    {
        var (first, second) = (new Node("first").Add<TopUIController>(), new Node("second").Add<TopUIController>());
        first.Node.Active = false;
        Assert.False(WindowDatabase.uiCamera.Layers.Contains(Layer.UI));
        second.Node.Active = false;
        Assert.True(WindowDatabase.uiCamera.Layers.Contains(Layer.UI));
    }

    [Fact]
    public void Texts_of_a_template_are_keys_and_what_code_says_stays()
    {
        // "Mochi" has a translation on purpose: the label that code sets to this word must keep
        // it, though the same word in a template would be looked up as a key.
        _client.LoadTexts("Take=Nimm\nMochi=nobody asks for this");
        _client.AddWindow<NotedWindow>("<Node><Rect /><NotedWindow /><Node name='Take'><Label text='Take' /></Node><Node name='Name'><Label text='12' /></Node></Node>");
        WindowDatabase.ShowWindow<NotedWindow>(window => window.Node.Find("Name")!.Get<Label>()!.text = "Mochi");
        var shown = WindowDatabase.GetWindow<NotedWindow>()!.Node;
        Assert.Equal(("Nimm", "Mochi"), (shown.Find("Take")!.Get<Label>()!.text, shown.Find("Name")!.Get<Label>()!.text));
    }
}
