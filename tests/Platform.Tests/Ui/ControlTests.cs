/*
 * Works the UI controls as a player would, with presses, moves, taps and keys sent through
 * TestScreen, and checks their state and the events they raise. AddControl puts a control on an
 * Image of a given place, in coordinates that grow upwards from the bottom left; AddList and
 * AddField build the larger ones with their child nodes. Events are mostly gathered in lists, so
 * that their order and number count as well as their values. Where input or layout takes effect
 * with a frame, the test steps or paints the screen before it looks.
 */
namespace Skarn.Platform.Tests;

public sealed class ControlTests : IDisposable
{
    readonly TestScreen _screen = new();

    public void Dispose() => _screen.Dispose();

    /// <summary>
    /// The Image gives the control an area that can be touched; the control is added to the same
    /// node.
    /// </summary>
    T AddControl<T>(Area place) where T : Component, new() => _screen.Add<Image>(typeof(T).Name, place).Node.Add<T>();

    [Fact]
    public void A_button_clicks_unless_it_is_switched_off()
    {
        var button = AddControl<Button>(new(0, 0, 100, 100));
        var clicks = 0;
        button.onClick += () => clicks++;

        _screen.Press(50, 50);
        Assert.True(button.isPressed);
        // Let go outside the button: it is no longer pressed, and no click counts.
        _screen.Release(300, 300);
        Assert.Equal((false, 0), (button.isPressed, clicks));

        _screen.Tap(50, 50);
        button.interactable = false;
        _screen.Tap(50, 50);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void One_toggle_of_a_group_stays_on()
    {
        var group = _screen.Canvas.Node.Add<ToggleGroup>();
        Toggle[] toggles = [AddControl<Toggle>(new(0, 0, 50, 50)), AddControl<Toggle>(new(100, 0, 50, 50))];
        List<string> changes = [];
        for (var i = 0; i < 2; i++)
        {
            // The loop variable is shared by the handlers made in it, so each needs its own copy
            // to name the right toggle.
            var number = i;
            toggles[i].onChanged += on => changes.Add($"{number} {on}");
            toggles[i].group = group;
        }

        toggles[0].isOn = true;
        _screen.Tap(120, 20);
        _screen.Tap(120, 20);
        toggles[1].isOn = true;
        // The first tap switches the old toggle off before the new one goes on. The second tap and
        // the assignment add nothing, since the group may not be empty and toggle 1 is already on.
        Assert.Equal(["0 True", "0 False", "1 True"], changes);

        // Raises no event and leaves toggle 1 on. That is why the next tap, with an empty group
        // allowed, switches 1 off and adds just one change.
        toggles[0].SetSilently(true);
        group.canBeEmpty = true;
        _screen.Tap(120, 20);
        Assert.Equal("1 False", changes[^1]);
        Assert.Equal(4, changes.Count);
    }

    [Fact]
    public void A_slider_follows_the_finger_within_its_ends()
    {
        var slider = AddControl<Slider>(new(100, 0, 200, 40));
        slider.fillRect = _screen.Add("fill", new(0, 10, 10, 20), slider.Node).Get<Rect>();
        slider.handleRect = _screen.Add("handle", new(0, 0, 40, 40), slider.Node).Get<Rect>();
        slider.handleRect!.anchoredPosition = default;
        List<float> values = [];
        slider.onChanged += values.Add;
        (slider.minValue, slider.maxValue, slider.wholeNumbers) = (10, 20, true);

        _screen.Press(150, 20);
        _screen.Move(204, 20);
        _screen.Move(206, 20);
        _screen.Move(900, 20);

        // The first 10 comes from raising minValue, before any touch. The press at a quarter of
        // the width is 12.5, told as 12. 204 and 206 both round to 15 and are told once, and 900
        // is held at the end.
        Assert.Equal([10, 12, 15, 20], values);
        // Bounds in the slider count from its middle, so 100 is added: the handle's centre lies on
        // the right end, at 200.
        Assert.Equal((200, 200), (slider.fillRect!.size.X, slider.handleRect.BoundsIn(slider.Node.Get<Rect>()!).Center.X + 100));
        slider.value = 11;
        _screen.Loop.Step();
        // 11 is a tenth of the way from 10 to 20, so the fill is a tenth of 200 wide. It follows
        // with the next frame.
        Assert.Equal(20, slider.fillRect.size.X);
        slider.maxValue = 10;
        // Lowering the maximum below the value of 11 takes the value down with it.
        Assert.Equal(10, slider.value);
    }

    /// <summary>
    /// Hangs the content from the top of a view 100 high and steps once, so that the layout is done
    /// before positions are read.
    /// </summary>
    ScrollView AddList(float contentHeight)
    {
        var list = AddControl<ScrollView>(new(0, 0, 200, 100));
        list.content = new Node("content", list.Node).Add<Rect>();
        (list.content.left, list.content.right, list.content.top, list.content.height) = (0, 0, 0, contentHeight);
        _screen.Loop.Step();
        return list;
    }

    [Fact]
    public void A_list_scrolls_springs_back_and_tells()
    {
        var list = AddList(500);
        List<float> told = [];
        list.onChanged += position => told.Add(position.Y);
        // 1 is the top and 0 the bottom.
        Assert.Equal(1, list.verticalPosition);

        _screen.Press(50, 90);
        _screen.Move(50, 80);
        _screen.Move(50, 50);
        // Pulling down at the top goes beyond 1 while the finger holds; after the release it
        // springs back to 1.
        Assert.True(list.verticalPosition > 1.01f, "pulled past the top");
        _screen.Release(50, 50);
        _screen.Loop.Step(100);
        Assert.Equal(1, list.verticalPosition, 0.001f);
        Assert.Equal(list.verticalPosition, told[^1]);

        list.verticalPosition = 0.25f;
        // The way to scroll is 500 - 100 = 400, and 0.25 lies three quarters down it, at 300. The
        // content's anchor point is its middle, 250 below its top, hence the 250.
        Assert.Equal(300, list.content!.anchoredPosition.Y + 250);
        _screen.Loop.Step();
        Assert.Equal(0.25f, told[^1], 0.001f);

        InputFeed.MouseMove(new(50, 50));
        InputFeed.Wheel(new(0, 1));
        _screen.Loop.Step();
        // One notch of the wheel moves 60 units: 60 / 400 = 0.15 more.
        Assert.Equal(0.4f, list.verticalPosition, 0.001f);
        InputFeed.Wheel(new(0, 100));
        _screen.Loop.Step();
        // Unlike the finger, the wheel does not pull past the top.
        Assert.Equal(1, list.verticalPosition, 0.001f);
    }

    [Fact]
    public void A_thrown_list_runs_on_and_a_short_one_returns_to_its_top()
    {
        var list = AddList(5000);
        _screen.Press(50, 10);
        // Several moves in one direction give the list the speed it keeps after the release.
        for (var y = 20; y <= 80; y += 10) _screen.Move(50, y);
        _screen.Release(50, 80);
        var released = list.verticalPosition;
        _screen.Loop.Step(20);
        // 0.01 of the 4900 units of way is 49, run without a finger.
        Assert.True(list.verticalPosition < released - 0.01f);

        // The content is now lower than the view, so there is nothing to scroll and it must settle
        // at the top.
        list.content!.height = 50;
        _screen.Loop.Step(200);
        Assert.Equal(1, list.verticalPosition, 0.001f);
        Assert.Equal(0, list.content.top, 0.2f);
    }

    /// <summary>
    /// The label begins 10 units from the left edge of the field; tests that touch between letters
    /// count on it.
    /// </summary>
    InputField AddField(float bottom = 0)
    {
        var node = _screen.Add<Image>("field", new(0, bottom, 300, 50)).Node;
        var label = _screen.Add<Label>("text", new(10, 0, 280, 50), node);
        return (InputField)node.Add(new InputField { label = label, placeholder = _screen.Add("hint", new(0, 0, 300, 50), node) });
    }

    [Fact]
    public void Text_is_typed_selected_copied_and_replaced()
    {
        var field = AddField();
        List<string> changes = [];
        field.onChanged += changes.Add;
        var ended = "";
        field.onEndEdit += text => ended = text;

        _screen.Tap(100, 25);
        Assert.Same(field, InputField.focused);
        _screen.Type("你好ab");
        // Each character raises its own change, even when they are typed together.
        Assert.Equal(["你", "你好", "你好a", "你好ab"], changes);
        _screen.Type(Key.Delete);
        // Delete at the end of the text removes nothing and tells nothing.
        Assert.Equal(4, changes.Count);
        Assert.False(field.placeholder!.Active);

        _screen.Type(Key.Home, Key.Delete, Key.End, Key.Backspace, Key.Left);
        _screen.Type("x");
        // Delete at the start took 你, Backspace at the end took b, and Left put the caret between
        // 好 and a.
        Assert.Equal("好xa", field.text);

        _screen.Type(Key.Control, Key.A);
        _screen.Type(Key.Control, Key.X);
        Assert.Equal(("", "好xa"), (field.text, Clipboard.Text));
        _screen.Type(Key.Control, Key.V);
        _screen.Type(Key.Control, Key.V);
        Assert.Equal("好xa好xa", field.text);

        _screen.Type(Key.Enter);
        // Enter ends the editing, tells the text and gives up the focus, so what is typed next
        // goes nowhere.
        Assert.Equal(("好xa好xa", null), (ended, InputField.focused));
        _screen.Type("nobody hears this");
        Assert.Equal("好xa好xa", field.text);
    }

    [Fact]
    public void Tab_leads_through_the_fields_that_can_be_written_and_each_goes_on_at_its_end()
    {
        var fields = Enumerable.Range(0, 5).Select(line => AddField(100 * line)).ToArray();
        fields[0].text = "138";
        fields[1].readOnly = true;
        fields[2].interactable = false;
        // Covers field 3. With 1 read-only and 2 switched off, only 0 and 4 are left for Tab.
        _screen.Add<Image>("window over it", new(0, 300, 300, 50));
        fields[0].Activate();
        _screen.Type("0");
        _screen.Type(Key.Tab);
        _screen.Type("4");
        _screen.Type(Key.Tab);
        _screen.Type("0");
        _screen.Type(Key.Shift, Key.Tab);
        _screen.Type("4");
        _screen.Type(Key.Enter);        // Sends nothing yet, and ends the editing.
        _screen.Type(Key.Tab);
        _screen.Type("4");
        // Field 0 gets "0" twice, each time after its last letter: 138, 1380, 13800. Tab goes
        // round from 4 to 0 and Shift+Tab back again. After Enter no field has the focus, and Tab
        // leads into 4 once more.
        Assert.Equal(["13800", "", "", "", "444"], fields.Select(static field => field.text));
    }

    [Fact]
    public void Tab_leads_into_a_window_and_Enter_out_only_when_it_can_send()
    {
        var (field, sent) = (AddField(), 0);
        field.submit = _screen.Add<Button>("send", new(0, 100, 100, 50));
        field.submit.onClick += () => sent++;
        // While the button cannot be clicked, Enter does nothing: the focus stays and the b still
        // arrives.
        field.submit.interactable = false;
        _screen.Type(Key.Tab);
        _screen.Type("a");
        _screen.Type(Key.Enter);
        _screen.Type("b");
        Assert.Equal(("ab", 0), (field.text, sent));

        field.submit.interactable = true;
        _screen.Type(Key.Enter);
        Assert.Equal((1, null), (sent, InputField.focused));
    }

    [Theory]
    [InlineData(true, "kept")]
    [InlineData(false, "kept, not yet")]
    public void Escape_takes_back_what_would_count_at_the_end(bool restores, string text)
    {
        var field = AddField();
        (field.text, field.escapeRestores) = ("kept", restores);
        var ended = "";
        field.onEndEdit += written => ended = written;
        field.Activate();
        _screen.Type(", not yet");
        _screen.Type(Key.Escape);
        // With escapeRestores the old text returns, onEndEdit is not raised and the key does not
        // count as Back. Without it the new text stays and is told, and the same key also counts
        // as Back.
        Assert.Equal((text, restores ? "" : text, !restores), (field.text, ended, Input.BackPressed));
    }

    [Theory]
    [InlineData("ab\tc", "abc", "ab c")]             // all in one slow frame
    [InlineData("a\t", "aaa", "aaa ")]               // held, it has written three
    [InlineData("ab\bc\td", "abcd", "ac d")]
    [InlineData("ab^acad", "abad", "ad ")]           // all selected and copied, then written over
    public void Letters_go_where_the_keyboard_was_when_they_were_typed(string keys, string letters, string texts)
    {
        InputField[] fields = [AddField(), AddField(100)];
        fields[0].Activate();
        // Keys and letters come as two separate lists in one frame, and the field must match them
        // up. Letter keys are found by their distance from a, so c is Key.A + 2, and only small
        // letters from a to z can be used.
        TypingOrder.Feed([.. keys.Select(static key => key switch
        {
            '\t' => (Key.Tab, false),
            '\b' => (Key.Backspace, false),
            '^' => (Key.Control, false),
            _ => (Key.A + (key - 'a'), true),
        })], [.. letters.Select(static letter => letter.ToString())]);
        _screen.Loop.Step();
        Assert.Equal(texts, $"{fields[0].text} {fields[1].text}");
    }

    /// <summary>What stands there when the program puts in another text, and the place of the caret before it and after it.</summary>
    [Theory]
    [InlineData("", 0, 5)]          // what was not sent comes back
    [InlineData("abc", 3, 5)]
    [InlineData("abc", 1, 1)]
    [InlineData("abcdefg", 6, 5)]
    public void The_caret_stays_behind_a_text_that_the_program_puts_in(string before, int from, int to)
    {
        var field = AddField();
        field.text = before;
        field.Activate();
        // The places tried are the end of the old text, its middle, and one beyond the new length.
        field.Select(from, from);
        field.text = "hello";
        // A caret at the end moves to the new end, as 3 of "abc" becomes 5. One inside stays where
        // it is, and 6 is cut to the 5 letters of "hello".
        Assert.Equal((to, to), (field.selectionAnchor, field.selectionFocus));
    }

    [Fact]
    public void Code_raises_the_change_event_like_a_player_but_not_twice_or_silently()
    {
        var field = AddField();
        var changes = 0;
        field.onChanged += _ => changes++;
        field.text = "a";
        field.text = "a";
        field.SetSilently("b");
        // The second "a" is no change and SetSilently raises no event, but the label shows the new
        // text all the same.
        Assert.Equal((1, "b", "b"), (changes, field.text, field.label!.text));
    }

    [Theory]
    [InlineData(InputField.Kind.Digits, "a1 2-3.4", "1234")]
    [InlineData(InputField.Kind.Decimal, "-1-.5.2x", "-1.52")]
    [InlineData(InputField.Kind.Text, "12345678", "12345")]
    [InlineData(InputField.Kind.Text, "1234🍭", "1234")]
    public void A_field_takes_only_what_fits(InputField.Kind kind, string typed, string text)
    {
        var field = AddField();
        (field.kind, field.characterLimit) = (kind, 5);
        field.Activate();
        InputFeed.Type(typed);
        _screen.Loop.Step();
        // Decimal keeps a minus only in front and only one point. The last case has room for one
        // more char, but the sweet takes two in UTF-16, so it is left out whole rather than cut in
        // half.
        Assert.Equal(text, field.text);
    }

    [Fact]
    public void A_validator_judges_every_character_and_passwords_stay_hidden()
    {
        var field = AddField();
        field.kind = InputField.Kind.Password;
        // Returning '\0' refuses a character. Comparing the length with the index checks that the
        // text handed in already holds what was accepted before, even when several characters come
        // in one frame.
        field.validator = static (text, index, character) => text.Length == index && character != '!' ? char.ToUpperInvariant(character) : '\0';
        field.Activate();
        InputFeed.Type("pa!ss");
        _screen.Loop.Step();
        Assert.Equal(("PASS", "••••"), (field.text, field.label!.text));

        Clipboard.Text = "before";
        _screen.Type(Key.Control, Key.A);
        _screen.Type(Key.Control, Key.C);
        // Copying from a password field must leave the clipboard as it was.
        Assert.Equal("before", Clipboard.Text);
    }

    [Fact]
    public void A_touch_puts_the_caret_between_two_letters_and_dragging_selects()
    {
        var field = AddField();
        field.text = "mmmmmmmmmm";
        // Ten equal letters, so a tenth of the width is one letter and places can be given in
        // letters.
        var letter = field.label!.PreferredWidth / 10;
        _screen.Press(10 + 3.2f * letter, 25);
        // The caret goes to the nearest gap: 3.2 letters gives 3, and 6.9 gives 7. The "-" then
        // replaces the four letters between them.
        Assert.Equal((3, 3), (field.selectionAnchor, field.selectionFocus));
        _screen.Move(10 + 6.9f * letter, 25);
        Assert.Equal((3, 7), (field.selectionAnchor, field.selectionFocus));
        _screen.Release(10 + 6.9f * letter, 25);
        _screen.Type("-");
        Assert.Equal("mmm-mmm", field.text);
    }

    [Fact]
    public void A_long_text_moves_so_that_the_caret_is_seen()
    {
        var field = AddField();
        field.text = new('m', 100);
        field.Activate();
        field.MoveToEnd();
        // Painting is what brings the scroll up to date, so it is needed before each look at it.
        _screen.Paint();
        Assert.True(field.label!.scroll.X < -500);
        field.Deactivate();
        _screen.Paint();
        // Without the focus the text is shown from its beginning again.
        Assert.Equal(0, field.label.scroll.X);
        // It ends in dots then, in place of half a letter.
        Assert.InRange(((ICanvas)_screen.Canvas).List.Vertices.Max(static vertex => vertex.Position.X), 0, 300);
    }
}
