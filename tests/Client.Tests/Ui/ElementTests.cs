/*
 * Checks the behaviour of single UI elements: lookup by runtime key, shared camera textures,
 * timelines, buttons, text links, the clipboard menu, number and slider controls, and the name
 * window. Each test builds its nodes in code or markup, drives them by pointer input or direct
 * calls, and steps the client so that the frames in between are run. Handlers write into the list
 * of notes, whose order is often what is compared. Hold is the shared way to press a node for a
 * given time.
 */
using Skarn.Platform;
using Rect = Skarn.Platform.Rect;

namespace Skarn.Client.Tests;

public sealed class ElementTests : IDisposable
{
    readonly TestClient _client = new();
    readonly List<string> _notes = [];

    public void Dispose() => _client.Dispose();

    [Fact]
    public void Elements_are_found_by_key_until_they_are_gone_or_another_takes_it()
    {
        RuntimeUIManager.onUIComponentRemove += (key, element) => _notes.Add($"-{key} {element.Node.Name}");
        var first = new Node("first").Add(new UIComponent { key = "shop" });
        // Subscribed only after the first element exists, and still told of it: a new listener
        // hears of elements already registered.
        RuntimeUIManager.onUIComponentAdd += (key, element) => _notes.Add($"+{key} {element.Node.Name}");
        var second = new Node("second").Add(new UIComponent { key = "shop" });
        // The first element lost the key when the second took it, so its end must not remove the
        // second; no further note appears.
        first.Node.Destroy();
        _client.Step();
        Assert.Same(second, RuntimeUIManager.GetUIComponent("shop"));
        Assert.Equal(["+shop first", "-shop first", "+shop second"], _notes);

        _notes.Clear();
        var card = new Node("card").Add<UIComponent>();
        card.SetRuntimeKey("hero1");
        card.SetRuntimeKey("hero2");
        card.Node.Active = false;
        // A key given by SetRuntimeKey is dropped when the node becomes inactive and does not come
        // back with it.
        card.Node.Active = true;
        Assert.Equal(["+hero1 card", "-hero1 card", "+hero2 card", "-hero2 card"], _notes);
        Assert.Null(RuntimeUIManager.GetUIComponent("hero2"));
    }

    [Fact]
    public void A_window_shows_what_a_camera_sees_also_when_both_come_back()
    {
        var stage = new Node("Stage");
        var camera = stage.Add<Camera>();
        stage.Add(new BindRenderTextureToCamera { key = "hero" });
        var window = new Node("Window");
        var image = window.Add<RawImage>();
        window.Add(new BindRenderTextureValueToRawImage { key = "hero" });
        Assert.NotNull(camera.Target);
        Assert.Same(camera.Target, image.texture);

        // Assignments run from right to left, so the window changes before the stage. On return
        // the image is therefore active before the camera has a target, the reverse of how they
        // were first built.
        stage.Active = window.Active = false;
        Assert.Null(camera.Target);
        // Asked for while the camera has no target; the image must end up with the camera's
        // texture and not with this one.
        var another = ScreenRenderTextureManager.Get("another");
        stage.Active = window.Active = true;
        Assert.Same(camera.Target, image.texture);
        Assert.NotSame(another, image.texture);
    }

    [Fact]
    public void Timelines_play_on_an_element_side_by_side()
    {
        var timeline = new TimelineAsset { Name = "hop", Tracks = { new TimelineTrack { Clips = { new ActivationClip { Duration = 0.5 } } } } };
        PlayableAssetDatabase.AddPlayable("hop", timeline);
        var element = new Node("shop").Add(new UIComponent { key = "shop" });
        element.Play("hop", loop: true);
        // The same looped timeline played again on the element adds no second director, whereas
        // the play through the manager below runs beside it.
        element.Play("hop", loop: true);
        Assert.Equal(1, Playing());
        RuntimeUIManager.Play("shop", "hop");
        Assert.Equal(2, Playing());
        // The clip lasts 0.5, so the play without a loop is over and the looped one goes on.
        // Making the node inactive then stops that one too.
        _client.Step(0.6f);
        Assert.Equal(1, Playing());
        element.Node.Active = false;
        Assert.Equal(0, Playing());

        static int Playing() => PlayableDirectorManager.current.directors.Count(director => director.IsPlaying);
    }

    [Fact]
    public void A_held_button_repeats_and_a_short_press_clicks()
    {
        var canvas = new Node("Canvas").Add<Canvas>();
        var button = new Node("Button", canvas.Node).Add(new RepeatButton());
        button.Node.Add<Image>();
        button.onClick += () => _notes.Add("click");
        button.onBeginContinueClick += () => _notes.Add("begin");
        button.onContinueClick += () => _notes.Add("again");
        button.onEndContinueClick += () => _notes.Add("end");
        Hold(button.Node, 0.5f);
        Assert.Equal(["click"], _notes);
        _notes.Clear();
        // A long hold replaces the click by a begin, repeats and an end; 1.1 seconds are enough
        // for three repeats.
        Hold(button.Node, 1.1f);
        Assert.Equal("begin again again again end", string.Join(' ', _notes));
    }

    void Hold(Node node, float seconds)
    {
        var place = node.GetOrAdd<Rect>().screenCenter;
        InputFeed.MouseDown(place);
        _client.Step(seconds);
        InputFeed.MouseUp(place);
        // These frames let the release take effect before the caller looks at the result.
        _client.Step(0.3f);
    }

    [Fact]
    public void A_touched_text_tells_which_link_it_was()
    {
        var canvas = new Node("Canvas").Add<Canvas>();
        // Centred, the middle of "Join us" lies before the link, so the first tap is only a click.
        // With the link as the whole text, the same spot hits it and both events come, the click
        // first.
        var label = new Node("Chat", canvas.Node).Add(new Label { text = "Join <link=team>us</link>", align = Align.Center });
        var chat = label.Node.Add<RichTextEventHandler>();
        label.rect.size = new(200, 40);
        chat.onClicked += () => _notes.Add("click");
        chat.onLinkSelection += link => _notes.Add($"{link}");
        _client.Tap(label.Node);
        label.text = "<link=team>us</link>";
        _client.Tap(label.Node);
        Assert.Equal(["click", "click", "TextLink { Id = team, Text = us, Index = 0 }"], _notes);
    }

    [Fact]
    public void A_long_press_on_a_field_offers_what_would_change_anything()
    {
        var canvas = new Node("Canvas").Add<Canvas>();
        var node = new Node("Field", canvas.Node);
        node.Add<Rect>().size = new(300, 40);
        node.Add<Image>();
        var field = node.Add(new InputField { characterLimit = 6 });
        node.Add<ClipboardControl>();
        Clipboard.Text = "";    // Whatever other tests have copied.
        // With nothing in the field and nothing to paste, even a long press offers no button.
        Assert.Equal("", Press(1.2f));

        field.text = "Mochi";
        // Too short: the needed time lies between 0.9 and 1.2 seconds.
        Assert.Equal("", Press(0.9f));
        Assert.Equal("Select", Press(1.2f));
        Assert.Equal("Copy", Choose("Select"));
        // After copying, clipboard and field are equal, so pasting would change nothing and is not
        // offered.
        Assert.Equal("Select", Choose("Copy"));
        Assert.Equal("Mochi", Clipboard.Text);

        (field.text, Clipboard.Text) = ("Plum", "Marzipan");
        Assert.Equal("Select Paste", Press(1.2f));
        Choose("Paste");
        // Pasting replaces the whole text and cuts it to the limit of six characters.
        Assert.Equal("Marzip", field.text);
        Press(0.1f);
        Assert.Equal("", Offered());

        string Press(float seconds)
        {
            Hold(node, seconds);
            return Offered();
        }

        string Choose(string name)
        {
            _client.Step(0.3f);
            _client.Tap(node.Find(name)!);
            return Offered();
        }

        string Offered() => string.Join(' ', node.GetAllBelow<Button>().Select(static button => button.Node.Name));
    }

    /// <summary>
    /// The number begins halfway between the limits: 50 for 0 to 100, 5 for 1 to 9. A short press
    /// moves it by one. Three repeats move it by two each in the wide range, 50 to 56, and by one
    /// each in the narrow range, 5 to 2. Typed numbers are brought to the nearer limit.
    /// </summary>
    [Theory]
    [InlineData(0, 100, "+", 0.1f, "51")]
    [InlineData(0, 100, "+", 1.1f, "56")]            // three larger steps
    [InlineData(1, 9, "-", 1.1f, "2")]               // three single ones, as it is short
    [InlineData(1, 9, "150", 0, "9")]
    [InlineData(20, 30, "7", 0, "20")]
    public void A_number_is_typed_or_stepped_within_its_limits(int min, int max, string input, float seconds, string expected)
    {
        var canvas = new Node("Canvas").Add<Canvas>();
        // Inactive until the control has its field and buttons, so that it starts with them in
        // place.
        var node = new Node("Stepper", canvas.Node, active: false);
        RepeatButton less = AddButton("-"), more = AddButton("+");
        var field = new Node("Number", node).Add<InputField>();
        var stepper = node.Add(new NumberUpDownControl { minValue = min, maxValue = max, contentInput = field, decButton = less, incButton = more });
        stepper.onValueChanged += value => _notes.Add($"{value}");
        node.Active = true;

        // Only "+" and "-" are names of child nodes; other input finds none and is typed into the
        // field.
        if (node.Find(input) is { } button) Hold(button, seconds);
        else field.text = input;
        Assert.Equal((expected, expected), (field.text, _notes[^1]));

        RepeatButton AddButton(string name)
        {
            var child = new Node(name, node);
            // Set apart to the left and right, so that a press at the middle of one button does
            // not meet the other.
            child.Add<Rect>().anchoredPosition = new(name == "+" ? 100 : -100, 0);
            child.Add<Image>();
            return child.Add<RepeatButton>();
        }
    }

    [Theory]
    [InlineData(ExSlider.TextUpdateType.ValueMaxValue, "", "37/100")]
    [InlineData(ExSlider.TextUpdateType.Value, "{0:time}", "00:00:37")]
    [InlineData(ExSlider.TextUpdateType.Manual, "", "by hand")]
    public void A_slider_says_its_value(ExSlider.TextUpdateType type, string format, string expected)
    {
        var node = new Node("Slider", active: false);
        var slider = node.Add<Slider>();
        var shown = node.Add(new ExSlider { slider = slider, textLabel = node.Add<Label>(), m_textUpdateType = type, m_formatText = format, maxValue = 100, value = 37.9f });
        node.Active = true;
        // Only the manual type lets this text stand. The others keep showing the value cut to 37,
        // although the slider itself rounds 37.9 to 38.
        shown.text = "by hand";
        Assert.Equal((expected, 38, 100), (shown.textLabel!.text, slider.value, slider.maxValue));
    }

    /// <summary>
    /// One place for each letter, é included, and two for 糖, so the second text has 1 + 2. The wide
    /// comma, the kana and the emoji of the last text count nothing.
    /// </summary>
    [Theory]
    [InlineData("abc", 3)]
    [InlineData("é糖", 3)]
    [InlineData("，か😀", 0)]
    public void Ideographs_take_two_places(string text, int places) => Assert.Equal(places, InputItem.CalculatePlaces(text));

    [Fact]
    public void A_name_that_is_too_wide_is_refused_and_not_taken()
    {
        // The ids have to match the members that the test reads from the window, odd spelling
        // included.
        _client.AddWindow<InputItem>("""
            <Node><Rect /><Node id="input"><Rect /><Image /><InputField /></Node><Node id="ComPleteInput"><Button /></Node><Node id="ErrorText"><Label /></Node><InputItem asWindow="true" /></Node>
            """);
        WindowDatabase.ShowWindow<InputItem>();
        var item = WindowDatabase.GetWindow<InputItem>()!;
        item.OnCompleteInput += () => _notes.Add(item.input.text);
        // An empty name is refused too: the window stays, and the list at the end shows that no
        // event was raised.
        item.ComPleteInput.Click();
        Assert.True(item.IsShow);

        item.input.Activate();
        // The field stops after 糖, at twelve letters and one ideograph or 14 places, and drops the
        // rest. Completing still refuses this as too wide and shows the error.
        InputFeed.Type("abcdefghijkl糖mnopq");
        _client.Step();
        item.ComPleteInput.Click();
        Assert.Equal(("abcdefghijkl糖", true, true), (item.input.text, item.ErrorText!.Node.Active, item.IsShow));

        item.input.text = "Mochi";
        item.ComPleteInput.Click();
        Assert.Equal(["Mochi"], _notes);
        Assert.False(item.IsShow);
    }

    [Fact]
    public void Attributes_are_shown_by_controls_that_can()
    {
        var node = new Node("Controls");
        var (slider, toggle, label) = (node.Add<Slider>(), node.Add<Toggle>(), node.Add<Label>());
        slider.AttrToSlider(1200L, 5000);
        // A double is passed over: the slider keeps 5000 and 1200 from the call before.
        slider.AttrToSlider(7.5, 10);
        Assert.Equal((true, 5000, 1200), (slider.wholeNumbers, slider.maxValue, slider.value));
        // A float also switches the slider from whole numbers to fractions.
        slider.AttrToSlider(0.5f, 2);
        Assert.Equal((false, 2, 0.5f), (slider.wholeNumbers, slider.maxValue, slider.value));

        foreach (var (value, on) in ((VarData, bool)[])[(1, true), (-3, false), (true, true), ("no number", true)])
        {
            toggle.AttrToToggle(value);
            Assert.Equal(on, toggle.isOn);
        }

        _client.LoadTexts("LevelOf=Level {0}");
        label.AttrToText(12, "");
        Assert.Equal("12", label.text);
        // The second argument is the key of a loaded text, whose {0} takes the value; when it is
        // empty, the bare number is shown.
        label.AttrToText(12, "LevelOf");
        Assert.Equal("Level 12", label.text);
    }
}
