/*
 * Tests message boxes and the waiting box on small markup windows, with simulated taps, keys and
 * clock steps. The constructor adds both bundles and then loads both databases, so that each test
 * can show a box straight away. Ask opens a box whose callback writes its name and answer into the
 * shared list, and ButtonsOf finds the buttons to tap, so the order of answers can be compared as
 * plain strings.
 */
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class ModalTests : IDisposable
{
    readonly TestClient _client = new();
    readonly List<string> _answers = [];

    public ModalTests()
    {
        // The markup holds a single button, from which the box gets as many as its
        // MessageBoxButtons value asks for.
        _client.AddBundle("windows/messagebox", ("MessageBox", nameof(Template), """
            <Node><Rect /><Image /><Node id="Title"><Label /></Node><Node id="Message1"><Label /></Node>
              <Node><Rect width="600" height="50" /><Row spacing="10" /><Node id="Button"><Rect /><Image /><Button /><Node><Label /></Node></Node></Node><MessageBox /></Node>
            """));
        // The middle part starts inactive; it is what comes and goes while the window around it
        // can stay shown.
        _client.AddBundle("windows/waitingbox", ("WaitingBox", nameof(Template), """
            <Node><Rect /><Node id="middle" active="false"><Node id="text"><Label /></Node><Node id="icon"><Image /></Node><WaitingBoxUI Message="#text" WaitingIcon="#icon" /></Node>
              <WaitingBox><boxTypes ui="#middle" /></WaitingBox></Node>
            """));
        _client.Run(MessageBox.LoadDatabase());
        _client.Run(WaitingBox.LoadDatabase());
    }

    public void Dispose() => _client.Dispose();

    MessageBox Ask(string name, MessageBoxButtons buttons) => MessageBox.Show(answer => _answers.Add($"{name} {answer}"), "", "What now?", buttons)!;

    static List<Button> ButtonsOf(MessageBox box) => box.Node.GetAllBelow<Button>();

    [Theory]
    [InlineData(MessageBoxButtons.OK, "OK")]
    [InlineData(MessageBoxButtons.OKCancel, "Cancel OK")]
    [InlineData(MessageBoxButtons.AbortRetryIgnore, "Abort Ignore Retry")]
    [InlineData(MessageBoxButtons.YesNoCancel, "Cancel No Yes")]
    [InlineData(MessageBoxButtons.YesNo, "No Yes")]
    [InlineData(MessageBoxButtons.RetryCancel, "Cancel Retry")]
    public void Each_button_says_and_answers_its_own(MessageBoxButtons buttons, string expected)
    {
        // This box is never answered and stays open below the ones that follow.
        Assert.Equal(expected, string.Join(' ', ButtonsOf(Ask("?", buttons)).Select(button => button.Node.GetBelow<Label>()!.text)));
        // A tap closes the box, so each button gets a box of its own. YesNoCancel takes three
        // rounds: Cancel, No, Yes.
        for (var i = 0; i < expected.Split(' ').Length; i++)
        {
            var box = Ask("?", buttons);
            _client.Tap(ButtonsOf(box)[i].Node);
            Assert.False(box.IsShow);
        }
        Assert.Equal(expected.Split(' ').Select(answer => "? " + answer), _answers);
    }

    [Fact]
    public void Boxes_answer_one_by_one_and_none_outlives_its_game_state()
    {
        var lower = Ask("lower", MessageBoxButtons.OK);
        var upper = Ask("upper", MessageBoxButtons.YesNo);
        // An empty title switches its label off, while the message keeps its label on.
        Assert.Equal((false, true), (lower.Title!.Enabled, lower.Message1!.Enabled));
        // The upper box covers the lower one, so a tap aimed at the lower button is taken by the
        // upper box and answers No there.
        _client.Tap(ButtonsOf(lower)[0].Node);
        Assert.Equal(["upper No"], _answers);

        // The change reaches the boxes with the next step: the one still open answers None, and
        // the upper one, though already answered, is destroyed too, which its conversion to bool
        // shows.
        _client.Game.ChangeState(GameState.InBattle);
        _client.Step();
        Assert.Equal(["upper No", "lower None"], _answers);
        Assert.False(upper);
        // Closing without a button also answers, with None.
        Ask("new", MessageBoxButtons.OK).Close();
        Assert.Equal("new None", _answers[^1]);
    }

    [Theory]
    [InlineData(MessageBoxButtons.OK, Key.Enter, "OK")]
    [InlineData(MessageBoxButtons.OK, Key.Escape, "OK")]
    [InlineData(MessageBoxButtons.YesNo, Key.Enter, null)]      // He may have been typing when it came.
    [InlineData(MessageBoxButtons.YesNo, Key.Escape, "No")]
    public void A_key_answers_the_upper_box_and_leads_back_to_the_field(MessageBoxButtons buttons, Key key, string? answer)
    {
        var canvas = new Node("Form").Add<Canvas>();
        var field = new Node("Field", canvas.Node).Add<InputField>();
        field.Node.GetOrAdd<Platform.Rect>();
        field.Node.Add<Image>();
        field.submit = new Node("Submit", canvas.Node).Add<Button>();
        field.submit.onClick += () => Ask("upper", buttons);
        _client.Step();
        field.Activate();
        // Enter submits the field, which opens the box while the key is still down. Neither the
        // repeat nor the release may answer a box that came with this same press.
        InputFeed.KeyDown(Key.Enter);
        _client.Step();
        InputFeed.KeyDown(Key.Enter);       // Still held, it repeats.
        _client.Step();
        InputFeed.KeyUp(Key.Enter);
        _client.Step();
        Assert.Empty(_answers);

        InputFeed.KeyDown(key);
        _client.Step();
        InputFeed.KeyUp(key);
        _client.Step();
        // Escape gives OK where that is the only button, and No for YesNo. Enter answers OK but
        // leaves a YesNo box open, and the field gets its focus back only after an answer.
        Assert.Equal(answer is null ? [] : ["upper " + answer], _answers);
        Assert.Equal(answer is not null, field.isFocused);
        Assert.Equal(answer is null ? 1 : 0, TestClient.Boxes.Count(static box => box.IsShow));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]      // Its window opens under the box.
    public void A_box_interrupts_who_writes_but_does_not_finish_for_him(bool opensLater)
    {
        var canvas = new Node("Form").Add<Canvas>();
        var field = new Node("Field", canvas.Node).Add<InputField>();
        field.Node.GetOrAdd<Platform.Rect>();
        field.Node.Add<Image>();
        field.onEndEdit += text => _answers.Add(text);
        _client.Step();
        field.text = "half";
        if (!opensLater) field.Activate();
        var box = Ask("box", MessageBoxButtons.OK);
        if (opensLater) field.Activate();
        _client.Step();
        // Typed while the box is open, this must not reach the field.
        InputFeed.Type("lost");
        _client.Step();
        _client.Tap(ButtonsOf(box)[0].Node);
        // There is no second Activate: the focus comes back when the box closes, and the typing
        // goes on at the end of the old text.
        InputFeed.Type(" and half");
        InputFeed.KeyDown(Key.Enter);
        InputFeed.KeyUp(Key.Enter);
        _client.Step();
        // Had the box ended the edit, "half" would stand in front of "box OK".
        Assert.Equal(["box OK", "half and half"], _answers);
    }

    [Fact]
    public void Dots_follow_the_message_and_start_again_after_six()
    {
        var box = WaitingBox.Show("Wait")!;
        var ui = box.Node.GetBelow<WaitingBoxUI>()!;
        List<string> shown = [];
        // The text is read before each step, so the first reading has no dot. A step is slightly
        // over a second, and the surplus is only 0.14 s by the eighth reading, too little to skip
        // a dot.
        for (var second = 0; second < 8; second++)
        {
            shown.Add(ui.Text);
            _client.Step(1.02f);
        }
        Assert.Equal(["Wait", "Wait.", "Wait..", "Wait...", "Wait....", "Wait.....", "Wait......", "Wait"], shown);

        // While paused, neither dots nor icon may move, though more than a second passes.
        box.Pause(true);
        var turn = ui.WaitingIcon!.Node.LocalRotation;
        var text = ui.Text;
        _client.Step(1.1f);
        Assert.Equal((text, turn), (ui.Text, ui.WaitingIcon.Node.LocalRotation));

        // A second Show sets the text at once, also while paused. Closing then hides the middle
        // part, but the window remains shown.
        WaitingBox.Show("Still");
        Assert.Equal("Still", ui.Text);
        box.CloseWaitingBox();
        Assert.Equal((true, false), (box.IsShow, ui.Node.Active));
    }

    [Fact]
    public void The_busy_indicator_can_close_by_itself()
    {
        var box = WaitingBox.ShowLittleWhile(2)!;
        _client.Step(1.9f);
        Assert.True(box.IsShow);
        _client.Step(0.2f);
        Assert.False(box.IsShow);

        // No time is stepped here, so it is the other window, not the 2 s, that closes the
        // indicator.
        WaitingBox.ShowLittleWhile(2);
        new Node("ReceiveShowWindow").Add<Window>().Show();
        Assert.False(box.IsShow);
    }

    [Fact]
    public void A_busy_indicator_of_a_new_game_state_is_not_lost_with_the_former_one()
    {
        WaitingBox.Show("before");
        // The former state's boxes are cleared only in the next step. The second Show falls before
        // that, and its box must live through the clearing.
        _client.Game.ChangeState(GameState.InBattle);
        var box = WaitingBox.Show("after");
        _client.Step();
        Assert.Same(box, WaitingBox.Show("still the same"));
        Assert.Equal("still the same", box!.Node.GetBelow<WaitingBoxUI>()!.Text);
    }

    [Fact]
    public void A_box_closes_also_when_its_answer_fails()
    {
        // The callback throws during the tap. The error lands among the client's collected errors
        // instead of reaching the test, and must not keep the box open.
        var box = MessageBox.Show(static _ => throw new InvalidOperationException("broken"), "", "What now?")!;
        _client.Tap(ButtonsOf(box)[0].Node);
        Assert.False(box.IsShow);
        Assert.Contains("broken", _client.TakeErrors());
    }
}
