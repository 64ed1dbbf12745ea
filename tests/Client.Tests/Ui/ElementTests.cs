using Skarn.Platform;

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
        RuntimeUIManager.onUIComponentAdd += (key, element) => _notes.Add($"+{key} {element.Node.Name}");
        var second = new Node("second").Add(new UIComponent { key = "shop" });
        first.Node.Destroy();
        _client.Step();
        Assert.Same(second, RuntimeUIManager.GetUIComponent("shop"));
        Assert.Equal(["+shop first", "-shop first", "+shop second"], _notes);

        _notes.Clear();
        var card = new Node("card").Add<UIComponent>();
        card.SetRuntimeKey("hero1");
        card.SetRuntimeKey("hero2");
        card.Node.Active = false;
        card.Node.Active = true;
        Assert.Equal(["+hero1 card", "-hero1 card", "+hero2 card", "-hero2 card"], _notes);
        Assert.Null(RuntimeUIManager.GetUIComponent("hero2"));
    }

    [Fact]
    public void Timelines_play_on_an_element_side_by_side()
    {
        var timeline = new TimelineAsset { Name = "hop", Tracks = { new TimelineTrack { Clips = { new ActivationClip { Duration = 0.5 } } } } };
        PlayableAssetDatabase.AddPlayable("hop", timeline);
        var element = new Node("shop").Add(new UIComponent { key = "shop" });
        element.Play("hop", loop: true);
        element.Play("hop", loop: true);
        Assert.Equal(1, Playing());
        RuntimeUIManager.Play("shop", "hop");
        Assert.Equal(2, Playing());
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
        Hold(0.5f);
        Assert.Equal(["click"], _notes);
        _notes.Clear();
        Hold(1.1f);
        Assert.Equal("begin again again again end", string.Join(' ', _notes));

        void Hold(float seconds)
        {
            InputFeed.MouseDown(new(640, 360));
            _client.Step(seconds);
            InputFeed.MouseUp(new(640, 360));
            _client.Step(0.3f);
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
        shown.text = "by hand";
        Assert.Equal((expected, 38, 100), (shown.textLabel!.text, slider.value, slider.maxValue));
    }

    [Theory]
    [InlineData("abc", 3)]
    [InlineData("é糖", 3)]
    [InlineData("，か😀", 0)]
    public void Ideographs_take_two_places(string text, int places) => Assert.Equal(places, InputItem.CalculatePlaces(text));

    [Fact]
    public void A_name_that_is_too_wide_is_refused_and_not_taken()
    {
        _client.AddWindow<InputItem>("""
            <Node><Rect /><Node id="input"><Rect /><Image /><InputField /></Node><Node id="ComPleteInput"><Button /></Node><Node id="ErrorText"><Label /></Node><InputItem asWindow="true" /></Node>
            """);
        WindowDatabase.ShowWindow<InputItem>();
        var item = WindowDatabase.GetWindow<InputItem>()!;
        item.OnCompleteInput += () => _notes.Add(item.input.text);
        item.ComPleteInput.Click();
        Assert.True(item.IsShow);

        item.input.Activate();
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
        slider.AttrToSlider(7.5, 10);
        Assert.Equal((true, 5000, 1200), (slider.wholeNumbers, slider.maxValue, slider.value));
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
        label.AttrToText(12, "LevelOf");
        Assert.Equal("Level 12", label.text);
    }
}
