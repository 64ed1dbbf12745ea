using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class BindingTests : IDisposable
{
    readonly TestClient _client = new();

    public void Dispose() => _client.Dispose();

    /// <summary>A view model that notes what is written into it.</summary>
    sealed class Model : BindableDataProvider
    {
        public Dictionary<string, object> Values { get; } = [];
        public List<string> Written { get; } = [];

        public override bool GetBool(string key) => Values.GetValueOrDefault(key) is true;
        public override int GetInt(string key) => Values.GetValueOrDefault(key) as int? ?? 0;
        public override string GetString(string key) => Values.GetValueOrDefault(key) as string ?? "";
        public override IBindableDataProvider? GetData(string key) => Values.GetValueOrDefault(key) as Model;
        public override IEnumerable<IBindableDataProvider>? GetArrayData(string key) => Values.GetValueOrDefault(key) as IEnumerable<Model>;
        public override BindAction? GetAction(string key) => id => Written.Add($"{key}({id})");
        public override void SetBool(string key, bool value) => Written.Add($"{key}={value}");
        public override void SetInt(string key, int value) => Written.Add($"{key}={value}");
        public override void SetString(string key, string value) => Written.Add($"{key}={value}");

        public void Change(string key, object value)
        {
            Values[key] = value;
            SetChanged(key);
        }
    }

    /// <summary>Binds a node with a control and its binder before or after they wake.</summary>
    static T Make<T>(Model model, bool early, Binder binder) where T : Component, new()
    {
        var node = new Node("Bound", active: !early);
        var control = node.Add<T>();
        node.Add(binder);
        model.BindDataToGameObject(node);
        node.Active = true;
        return control;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Controls_show_the_model_whether_they_wake_before_or_after_they_are_bound(bool early)
    {
        var model = new Model { Values = { ["Name"] = "Mochi", ["On"] = true, ["Min"] = 10, ["Now"] = 15, ["Max"] = 20 } };
        var label = Make<Label>(model, early, new BindStringValueToText { key = "Name" });
        var button = Make<Button>(model, early, new BindBoolValueToInteractable { key = "On", isInvert = true });
        var slider = Make<Slider>(model, early, new BindIntValueToSlider { minKey = "Min", valueKey = "Now", maxKey = "Max" });
        Assert.Equal(("Mochi", false, 15), (label.text, button.interactable, slider.value));

        model.Values["Name"] = "nobody was told";
        model.Change("Now", 30);
        model.Change("On", false);
        Assert.Equal(("Mochi", true, 20), (label.text, button.interactable, slider.value));
        label.Node.Destroy();
        _client.Step();
        model.SetChanged("Name");
        Assert.Equal("Mochi", label.text);
    }

    [Fact]
    public void A_hidden_thing_can_be_shown_again()
    {
        var model = new Model { Values = { ["Hidden"] = true } };
        var node = new Node("Bound").Add(new BindBoolValueToActive { key = "Hidden", isInvert = true }).Node;
        model.BindDataToGameObject(node);
        Assert.False(node.Active);
        model.Change("Hidden", false);
        Assert.True(node.Active);
    }

    [Fact]
    public void What_the_player_does_reaches_the_model()
    {
        var model = new Model { Values = { ["ID"] = "mochi", ["On"] = true, ["Name"] = "old" } };
        var toggle = Make<Toggle>(model, false, new BindBoolValueToToggle { key = "On" });
        toggle.isOn = false;
        var field = Make<InputField>(model, false, new BindStringValueFromInputField { key = "Name" });
        Assert.Equal("", field.text);
        field.text = "new";
        model.Change("Name", "newer");
        Assert.Equal("newer", field.text);
        var button = Make<Button>(model, true, new BindButtonClickToAction { key = "Choose" });
        model.Change("ID", "puff");
        button.Click();
        Assert.Equal(["On=True", "On=False", "Name=new", "Choose(mochi)"], model.Written);
    }

    [Fact]
    public void One_change_calls_everybody_once_unless_another_comes_between()
    {
        var model = new Model();
        List<string> calls = [];
        Source first = new("first", calls), second = new("second", calls);
        foreach (var source in (IBindableDataSource?[])[first, second, first, null]) model.AddListener(source);
        model.SetChanged("both");
        Assert.Equal(["first", "second"], calls);

        calls.Clear();
        first.Then = () =>
        {
            first.Then = null;
            model.SetChanged("first");
        };
        model.SetChanged("both");
        Assert.Equal(["first", "first"], calls);

        calls.Clear();
        first.Then = () => model.RemoveListener(second);
        model.SetChanged("both");
        model.SetChanged("both");
        Assert.Equal(["first", "second", "first"], calls);
    }

    sealed class Source(string name, List<string> calls) : IBindableDataSource
    {
        public Action? Then { get; set; }

        public void Bind(IBindableDataProvider? provider) { }
        public bool CheckObserved(string key) => key == "both" || key == name;

        public void OnChange()
        {
            calls.Add(name);
            Then?.Invoke();
        }
    }

    [Fact]
    public void A_timeline_runs_on_a_change_and_tells_how_long()
    {
        var timeline = new TimelineAsset { Tracks = { new TimelineTrack { Clips = { new ActivationClip { Duration = 0.5 } } } } };
        var model = new Model();
        var node = new Node("Bound", active: false);
        node.Add(new Director { Timeline = timeline });
        node.Add(new BindActionToPlayablePlay { key = "Play" });
        model.BindDataToGameObject(node);
        model.SetChanged("Play");
        Assert.Empty(model.Written);
        node.Active = true;
        _client.Step(0.4f);
        Assert.Equal(["Playing=True"], model.Written);
        _client.Step(0.2f);
        Assert.Equal(["Playing=True", "Playing=False"], model.Written);
    }

    [Fact]
    public void A_piece_that_the_model_has_named_is_taken_off_the_list_when_it_is_gone()
    {
        var model = new Model { Values = { ["Name"] = "prize" } };
        var piece = Make<UIComponent>(model, early: false, new BindStringValueToTrainTarget { key = "Name" });
        Assert.Same(piece, RuntimeUIManager.GetUIComponent("prize"));

        List<string> removed = [];
        RuntimeUIManager.onUIComponentRemove += (key, _) => removed.Add(key);
        piece.Node.Destroy();
        _client.Step();
        Assert.Equal(["prize"], removed);
    }

    [Fact]
    public void What_is_gone_or_follows_another_model_hears_no_more_changes()
    {
        var (first, second) = (new Model(), new Model());
        var heard = 0;
        var binder = new BindActionToTamricEvent { key = "Value" };
        binder.onAction += () => heard++;
        var node = new Node("Never active", active: false);
        node.Add(binder);
        first.BindDataToGameObject(node);
        second.BindDataToGameObject(node);
        first.SetChanged("Value");
        Assert.Equal(0, heard);
        second.SetChanged("Value");
        Assert.Equal(1, heard);

        node.Destroy();
        _client.Step();
        second.SetChanged("Value");
        Assert.Equal(1, heard);
    }

    [Fact]
    public void A_row_that_is_used_again_shows_and_does_nothing_of_the_former_person()
    {
        Model first = new() { Values = { ["ID"] = "first", ["Gifts"] = Models("a") } }, second = new() { Values = { ["ID"] = "second" } };
        var field = Make<InputField>(first, false, new BindStringValueFromInputField { key = "Line" });
        var button = Make<Button>(first, false, new BindButtonClickToAction { key = "Greet" });
        var gifts = new Node("Gifts").Add(new BindArrayObjectToChildren { key = "Gifts", prefab = Row() }).Node;
        first.BindDataToGameObject(gifts);
        Assert.Equal("a", Names(gifts));

        field.text = "never sent";
        foreach (var node in (Node[])[field.Node, button.Node, gifts]) second.BindDataToGameObject(node);
        button.Click();
        Assert.Equal(("", ""), (field.text, Names(gifts)));
        Assert.Equal(["Line=never sent"], first.Written);
        Assert.Equal(["Greet(second)"], second.Written);
        BindableDataExtension.BindDataToGameObject(null, button.Node);
        button.Click();
        Assert.Single(second.Written);
    }

    static IEnumerable<Model> Models(params string?[] names) => [.. names.Select(static name => name == null ? null! : new Model { Values = { ["Name"] = name, ["Kind"] = name.ToUpperInvariant() } })];

    /// <summary>A part of the window that is switched off, to be copied.</summary>
    static Node Row(Node? parent = null)
    {
        var row = new Node("Row", parent, active: false);
        row.Add<Label>();
        row.Add(new BindStringValueToText { key = "Name" });
        return row;
    }

    static string Names(Node parent) => string.Join(' ', parent.GetAllBelow<Label>().Select(static label => label.text));

    [Fact]
    public void Lists_show_a_thing_for_each_of_the_models_they_get()
    {
        var node = new Node("List");
        new Node("Sample", node).Add(new Label { text = "sample" });
        node.Add(new BindArrayObjectToChildren { key = "Rows", prefabKey = "Kind", prefabItems = [new() { key = "A", prefab = Row(node) }, new() { key = "B", prefab = Row() }] });
        var model = new Model();
        model.BindDataToGameObject(node);
        Assert.Equal("sample", Names(node));
        model.Change("Rows", Models("b", null, "unknown", "a"));
        Assert.Equal("b a", Names(node));
        // What the next ones are copied from has stayed, and the former are gone in the same frame.
        model.Change("Rows", Models("a", "a"));
        Assert.Equal("a a", Names(node));
        model.Values.Clear();
        model.SetChanged("Rows");
        Assert.Equal("a a", Names(node));
        model.Change("Rows", Models());
        _client.Step();
        Assert.Single(node.Children);
    }

    [Fact]
    public void Places_are_filled_in_their_order_and_one_thing_takes_the_place_of_the_former()
    {
        var node = new Node("Window");
        var places = Enumerable.Range(0, 2).Select(i => new Node($"{i}", node)).ToList();
        node.Add(new BindArrayObjectToTransforms { key = "Rows", prefab = Row(), parentTransforms = places });
        var single = new Node("Single", node);
        single.Add(new BindObjectToChildren { key = "Best", prefab = Row() });
        var model = new Model { Values = { ["Rows"] = Models(null, "a", "b", "c"), ["Best"] = Models("d").First() } };
        model.BindDataToGameObject(node);
        Assert.Equal(("a", "b", "d"), (Names(places[0]), Names(places[1]), Names(single)));
        model.Change("Best", Models("e").First());
        model.Change("Rows", Models("f"));
        Assert.Equal(("f", "", "e"), (Names(places[0]), Names(places[1]), Names(single)));
        model.Change("Best", "nobody");
        Assert.Equal("", Names(single));
    }

    [Fact]
    public void A_part_of_a_window_follows_an_inner_model()
    {
        var window = Row();
        window.Active = true;
        var part = new Node("Part", window);
        part.Add(new BindObjectFromKey { key = "Hero" });
        Row(part).Active = true;
        var model = new Model { Values = { ["Name"] = "window", ["Hero"] = Models("mochi").First() } };
        model.BindDataToGameObject(window);
        Assert.Equal("window mochi", Names(window));
        model.Change("Hero", Models("puff").First());
        Assert.Equal("window puff", Names(window));
        model.Change("Hero", "nobody");
        Assert.Equal("window ", Names(window));
    }
}
