/*
 * Tests how XML templates are read, cloned and connected. Read packs the XML into a bundle beside
 * two small helper assets and takes it back as a Template, while faults gather in _bundles.Errors
 * instead of being thrown. The nested components are the classes that the XML names, with fields
 * for values, references, lists and events. Tests of behaviour clone the template first, because
 * the template itself is never woken.
 */
using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Platform.Tests;

public sealed class TemplateTests : IDisposable
{
    readonly TestLoop _loop = new();
    readonly TestBundles _bundles = new();

    public void Dispose() => _loop.Dispose();

    static TemplateTests()
    {
        // The XML names components by class, so these must be registered before the first template
        // is read.
        AssetTypes.Add(typeof(Panel));
        AssetTypes.Add(typeof(Sign));
        AssetTypes.Add(typeof(Dialog));
    }

    public enum Mood { Calm, Wild }

    /// <summary>
    /// This is no component: each 'entries' element inside a Panel adds one Entry to the list of
    /// that name.
    /// </summary>
    [Authored]
    public sealed class Entry
    {
        public int Id;
        public Sign? Shown;
        public EventList Reaction = new();
    }

    public sealed class Panel : Component
    {
        static int _created;

        public Node? Target;
        public Sign? Sign;
        public Sign[] Signs = [];
        public List<Entry> Entries = [];
        public Vector3 Place;
        public Color Tint;
        public Mood Mood;
        public TextAsset? Words;
        public Template? Item;
        public EventList OnClick = new();
        public EventList<bool> OnSwitch = new();
        /// <summary>
        /// JsonIgnore keeps the member out of reach of the XML, which is why 'createdAs' is
        /// reported as unknown. Counting starts at 1, so 0 means that OnCreated has not run.
        /// </summary>
        [JsonIgnore] public int CreatedAs;

        protected override void OnCreated() => CreatedAs = ++_created;
    }

    public sealed class Sign : Component
    {
        string _text = "";
        public string Text { get => _text; set { _text = value; Changes++; } }
        [JsonIgnore] public int Changes { get; set; }
        public void Clear() => Text = "";
    }

    /// <summary>
    /// A field that the XML does not set gets the control whose id equals the field's name. One
    /// that may not be null, such as ok, is required, while cancel may stay null.
    /// </summary>
    [FindsControls]
    public sealed class Dialog : Component
    {
        public Sign ok = null!;
        public Sign? cancel;
        public Node? frame;
        public Sign? title;
    }

    /// <summary>
    /// The XML becomes asset t of bundle b, so its faults begin with 'b:t', and the names 'words'
    /// and 'item' find the two assets beside it.
    /// </summary>
    Template Read(string xml) => _bundles.Open("b", ("words", "TextAsset", "hello"), ("item", "Template", "<Node/>"), ("t", "Template", xml)).Take<Template>("t")!;

    [Fact]
    public void A_template_holds_values_and_references_of_every_kind()
    {
        var template = Read("""
            <Node pos="1,2,3" turn="0,90,0" scale="2" layer="UI" active="false">
              <Panel target="#child" sign="#child" signs="#child; #second.Sign" place="4,5,6" tint="#FF0000" mood="wild" words="words" item="item">
                <entries id="7" shown="#second"><reaction target="#child" call="Clear" /></entries>
                <entries id="8" />
              </Panel>
              <Node name="first" id="child"><Sign text="one" /></Node>
              <Node id="second" name="second"><Sign /></Node>
            </Node>
            """);

        Assert.Empty(_bundles.Errors);
        Node root = template.Root, child = root.Children[0], second = root.Children[1];
        // Without a name of its own the root takes that of the asset, and the child inherits the
        // root's layer.
        Assert.Equal(("t", false, Layer.UI, Layer.UI), (root.Name, root.Active, root.Layer, child.Layer));
        Assert.Equal((new Vector3(1, 2, 3), new Vector3(2)), (root.LocalPosition, root.LocalScale));
        Assert.Equal(90, root.Yaw, 0.001f);
        var panel = root.Get<Panel>()!;
        Assert.Equal((child, child.Get<Sign>()), (panel.Target, panel.Sign));
        // '#child' finds the Sign on that node by the field's type, while '#second.Sign' names the
        // component. Both nodes stand below the Panel in the XML, so references may point forward.
        Assert.Equal([child.Get<Sign>()!, second.Get<Sign>()!], panel.Signs);
        Assert.Equal((new Vector3(4, 5, 6), new Color(1, 0, 0), Mood.Wild), (panel.Place, panel.Tint, panel.Mood));
        Assert.Equal(("hello", "item"), (panel.Words!.Text, panel.Item!.Name));
        Assert.Equal([(7, second.Get<Sign>()), (8, null)], panel.Entries.Select(entry => (entry.Id, entry.Shown)));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(300)]   // What is copied often is copied in a faster way.
    public void A_template_sleeps_and_each_clone_wakes_with_references_of_its_own(int copiesBefore)
    {
        var template = Read("""
            <Node>
              <Panel target="#child" signs="#child"><entries shown="#child"><reaction target="#child" call="Text" value="raised" /></entries></Panel>
              <Node id="child"><Sign text="one" /></Node>
            </Node>
            """);
        // The step gives the loop a chance to wake the Panel, so a CreatedAs of 0 shows that a
        // template stays out of the running world.
        _loop.Step();
        var original = template.Root.Get<Panel>()!;
        Assert.Equal(0, original.CreatedAs);
        Assert.Empty(GameLoop.Current.TopNodes);

        var outside = new Node();
        // References into the copied tree must move to the matching nodes of the clone, but an
        // asset, here even the template itself, must stay the same object.
        original.Item = template;
        for (var i = 0; i < copiesBefore; i++) template.Clone(outside);
        var clone = template.Clone(outside).Get<Panel>()!;
        clone.Entries[0].Reaction.Raise();

        Assert.NotEqual(0, clone.CreatedAs);
        var sign = clone.Node.Children[0].Get<Sign>()!;
        Assert.Equal((clone.Node.Children[0], sign, sign, template), (clone.Target, clone.Signs[0], clone.Entries[0].Shown, clone.Item));
        Assert.Equal(("raised", "one"), (sign.Text, original.Target!.Get<Sign>()!.Text));

        // This node lies outside the copied tree, so the next clone must keep the reference as it
        // is.
        clone.Target = outside;
        Assert.Equal(outside, clone.Node.Clone().Get<Panel>()!.Target);
    }

    [Fact]
    public void Clones_keep_their_local_place_or_take_one_in_the_world()
    {
        var template = Read("""<Node pos="1,0,0" />""");
        var parent = new Node { LocalPosition = new(10, 0, 0) };
        Assert.Equal(new(11, 0, 0), template.Clone(parent).Position);
        Assert.Equal(new(1, 0, 0), template.Clone().Position);

        // The place given here is one in the world, so the local x is 5 - 10 = -5.
        var placed = template.Clone(new Vector3(5, 0, 0), Angles.ToRotation(new(0, 90, 0)), parent);
        Assert.Equal(new(5, 0, 0), placed.Position);
        Assert.Equal(new(-5, 0, 0), placed.LocalPosition);
        Assert.Equal(90, placed.Yaw, 0.001f);
    }

    [Fact]
    public void Events_call_what_the_template_says_then_handlers_of_the_code()
    {
        var panel = Read("""
            <Node>
              <Panel>
                <onClick target="#a" call="Active" value="false" />
                <onClick target="#b.Sign" call="Clear" />
                <onSwitch target="#a" call="active" />
              </Panel>
              <Node id="a" />
              <Node id="b"><Sign text="full" /></Node>
            </Node>
            """).Clone().Get<Panel>()!;
        Node a = panel.Node.Children[0], b = panel.Node.Children[1];
        bool? seen = null;
        // Reading a.Active inside the handler proves the order: false means that the template's
        // call had already run, and null would mean that the handler was not called.
        panel.OnClick += () => seen = a.Active;
        panel.OnClick.Raise();
        Assert.Equal((false, ""), (seen, b.Get<Sign>()!.Text));

        panel.OnSwitch += value => seen = value;
        // The XML gives onSwitch no value, so the raised one is passed on to Active.
        panel.OnSwitch.Raise(true);
        Assert.True(a.Active && seen!.Value);

        // A call to a destroyed target is skipped, so raising false neither throws nor changes
        // Active.
        a.Destroy();
        panel.OnSwitch.Raise(false);
        Assert.True(a.Active);
    }

    [Fact]
    public void A_template_includes_another_with_arguments_changes_and_content()
    {
        // In the button, {text=OK} is a parameter with a default and {mood} is one without. Nodes
        // that a user of the button adds go into the node with the id 'content'.
        _bundles.Open("ui", ("caption", "TextAsset", "from ui"), ("button", "Template", """
            <Node name="button" pos="1,1,1">
              <Sign text="{text=OK}!" />
              <Panel words="{words=caption}" mood="{mood}" />
              <Node id="content" name="inside" />
              <Node id="label" name="label"><Sign /></Node>
            </Node>
            """));
        // The Panel inside the first Use changes the one that the button already has. '#yes/label'
        // reaches an id inside that Use, so both buttons can hold the same ids without a clash.
        var root = Read("""
            <Node>
              <Panel sign="#yes" target="#yes/label" />
              <Use template="ui:button" id="yes" text="Yes" mood="wild" words="words" pos="5,0,0">
                <Panel place="9,9,9" />
                <Node name="added" />
              </Use>
              <Use template="ui:button" mood="calm" name="no" />
            </Node>
            """).Root;

        Assert.Empty(_bundles.Errors);
        Node yes = root.Children[0], no = root.Children[1];
        Assert.Equal(("button", "Yes!", 5), (yes.Name, yes.Get<Sign>()!.Text, yes.LocalPosition.X));
        Assert.Equal(("no", "OK!", 1), (no.Name, no.Get<Sign>()!.Text, no.LocalPosition.X));
        var panel = yes.Get<Panel>()!;
        // Names are looked up in the bundle where they are written: the argument 'words' finds the
        // text in b, the default 'caption' the one in ui.
        Assert.Equal((Mood.Wild, "hello", 9), (panel.Mood, panel.Words!.Text, panel.Place.X));
        Assert.Equal("from ui", no.Get<Panel>()!.Words!.Text);
        Assert.Equal("added", yes.Find("inside/added")?.Name);
        Assert.Equal((yes.Get<Sign>(), yes.Find("label")), (root.Get<Panel>()!.Sign, root.Get<Panel>()!.Target));
    }

    [Fact]
    public void A_dialog_finds_its_controls_by_their_names()
    {
        // The id 'frame' is on a Sign but the field is a Node, so it gets the node that holds the
        // Sign. No id matches 'title', which the XML sets itself.
        var root = Read("<Node><Node id='ok'><Sign /></Node><Node><Sign id='frame' /></Node><Node id='head'><Sign /></Node><Dialog title='#head' /></Node>").Clone();
        var dialog = root.Get<Dialog>()!;
        Assert.Equal((root.Children[0].Get<Sign>(), null, root.Children[1], root.Children[2].Get<Sign>()), (dialog.ok, dialog.cancel, dialog.frame, dialog.title));
    }

    [Theory]
    [InlineData("<Node>\n", "(2): error: Unexpected end of file")]
    [InlineData("<Node>\n<Pannel/></Node>", "(2): error: there is no class 'Pannel'")]
    [InlineData("<Node>\n<TextAsset/></Node>", "(2): error: TextAsset cannot stand here")]
    [InlineData("<Node>\n<String/></Node>", "(2): error: there is no class")]
    [InlineData("<Node\nplace='1'/>", "(2): error: a node has no 'place'")]
    [InlineData("<Node>\n<Panel colour='1'/></Node>", "(2): error: Panel has no 'colour'")]
    [InlineData("<Node>\n<Panel createdAs='1'/></Node>", "(2): error: Panel has no 'createdAs'")]
    [InlineData("<Node>\n<Panel mood='angry'/></Node>", "(2): error: 'angry' is none of Calm, Wild")]
    [InlineData("<Node>\n<Panel place='1,2'/></Node>", "(2): error: '1,2' needs 3 numbers")]
    [InlineData("<Node>\n<Panel target='#nobody'/></Node>", "(2): error: there is no Node '#nobody'")]
    [InlineData("<Node id='a'>\n<Panel sign='#a'/></Node>", "(2): error: there is no Sign '#a'")]
    [InlineData("<Node>\n<Panel words='none'/></Node>", "(2): error: there is no TextAsset 'none'")]
    [InlineData("<Node>\n<Panel item='t'/></Node>", "(2): error: 't' refers back to this asset")]
    [InlineData("<Node id='a'><Panel>\n<onClick target='#a' call='Explode'/></Panel></Node>", "(2): error: Node has no 'Explode'")]
    [InlineData("<Node><Node id='a'/>\n<Node id='a'/></Node>", "(2): error: the id 'a' is used twice")]
    [InlineData("<Node>\n<Dialog/></Node>", "(2): error: Dialog needs a Sign with the id 'ok'")]
    [InlineData("<Node>\n<Use template='item' txt='a'/></Node>", "(2): error: 'item' takes no 'txt'")]
    [InlineData("<!DOCTYPE a [<!ENTITY b 'c'>]><Node/>", "DTD")]
    public void A_fault_is_named_with_its_line(string xml, string error)
    {
        Read(xml);
        Assert.Contains(error, Assert.Single(_bundles.Errors));
        Assert.StartsWith("b:t", _bundles.Errors[0]);
    }

    [Fact]
    public void The_rest_of_a_template_goes_on_after_a_fault()
    {
        // A bad value costs only its own attribute and an unknown element only itself, so place is
        // still set and the template can be cloned.
        var panel = Read("<Node><Panel mood='angry' place='1,2,3'/><Nothing/></Node>").Clone().Get<Panel>()!;
        Assert.Equal(2, _bundles.Errors.Count);
        Assert.Equal(new(1, 2, 3), panel.Place);
    }
}
