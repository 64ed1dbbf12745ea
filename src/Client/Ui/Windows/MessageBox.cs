namespace Skarn.Client;

/// <summary>Tells the player something, or asks for a decision: <c>MessageBox.Show(OnAnswer, title, text, MessageBoxButtons.YesNo)</c>.</summary>
public sealed class MessageBox : ModalWindow
{
    static Window? m_messageBoxPrefab;

    /// <summary>As it may have been pressed for what led here.</summary>
    bool m_enterHeld = true;

    /// <summary>Where the player was writing when it came.</summary>
    InputField? m_interrupted;

    static MessageBox() => Application.Ended += static () => m_messageBoxPrefab = null;

    public Label? Title, Message1, Message2;
    /// <summary>The first button; the others are copies of it.</summary>
    public Button Button = null!;
    /// <summary>One for each <see cref="MessageBoxButton"/>, as are the next.</summary>
    public Sprite[] ButtonSprites = [];
    /// <summary>Colours of the outline of their texts.</summary>
    public Color[] ButtonOutlines = [];
    public List<BtnAudioData> btnAudioDatas = [];

    [Authored]
    public sealed class BtnAudioData
    {
        public MessageBoxButton type;
        public string interactableKey = "";
    }

    static readonly MessageBoxButton[][] Sets =
    [
        [MessageBoxButton.OK],
        [MessageBoxButton.Cancel, MessageBoxButton.OK],
        [MessageBoxButton.Abort, MessageBoxButton.Ignore, MessageBoxButton.Retry],
        [MessageBoxButton.Cancel, MessageBoxButton.No, MessageBoxButton.Yes],
        [MessageBoxButton.No, MessageBoxButton.Yes],
        [MessageBoxButton.Cancel, MessageBoxButton.Retry],
    ];

    public static Steps LoadDatabase() => WindowDatabase.LoadWindowPrefab<MessageBox>(static template => m_messageBoxPrefab = template);

    /// <summary>None while the start-up has not loaded it yet: then nobody is asked.</summary>
    public static MessageBox? Show(Action<DialogResult>? onFinished, string title, string message, MessageBoxButtons buttons = MessageBoxButtons.OK)
    {
        if (WindowDatabase.CreateWindow<MessageBox>(m_messageBoxPrefab, Canvas) is not { } box) return null;
        box.SetUpButtons(buttons);
        box.SetText(message, title);
        box.ShowDialog(onFinished);
        box.SetText2("");
        return box;
    }

    public void SetText(string message, string title)
    {
        Set(Title, title);
        Set(Message1, message);

        static void Set(Label? label, string text)
        {
            if (!label) return;
            label.text = text;
            label.Enabled = text != "";
        }
    }

    public void SetText2(string message)
    {
        if (!Message2) return;
        if (message != "") Message2.text = message;
        Message2.Node.Active = message != "";
    }

    /// <summary>Whether a long message must keep to its usual room.</summary>
    public void SetMessageLimit(bool enable) => Message1?.Node.Get<LayoutElement>()?.Enabled = enable;

    public void SetUpButtons(MessageBoxButtons buttons)
    {
        var kinds = Sets.ElementAtOrDefault((int)buttons) ?? [];
        for (var i = 0; i < kinds.Length; i++) ShowButton(i == 0 ? Button : CreateButton(Button), kinds[i]);
    }

    public Button CreateButton(Button buttonToClone) => buttonToClone.Node.Clone(buttonToClone.Node.Parent).Get<Button>()!;

    public void ShowButton(Button button, MessageBoxButton kind)
    {
        if (button.Get<UIAudioOnClick>() is { } sound && btnAudioDatas.FindLast(data => data.type == kind) is { } audio) sound.key = audio.interactableKey;
        button.Node.Active = true;
        if (button.Node.GetBelow<Label>(includeInactive: true) is { } label)
        {
            label.text = TextManager.GetText(kind.ToString());
            if ((int)kind < ButtonOutlines.Length) label.outlineColor = ButtonOutlines[(int)kind];
        }
        if (button.image is { } image) image.sprite = ButtonSprites.ElementAtOrDefault((int)kind);
        button.onClick += () =>
        {
            DialogResult = Enum.Parse<DialogResult>(kind.ToString());
            Close();
        };
    }

    public void HideButton(Button button) => button.Node.Active = false;

    protected override void OnShow() => m_interrupted = InputField.Interrupt();

    protected override void OnDisabled()
    {
        if (m_interrupted) m_interrupted.Resume();
    }

    /// <summary>The back key refuses, Enter only says that a message has been read. Who writes with the keyboard goes on where he was.</summary>
    protected override void OnFrame()
    {
        var enter = !m_enterHeld && Input.Typed.Any(static stroke => stroke.Key == Key.Enter);
        m_enterHeld = Input.IsDown(Key.Enter);
        if (!IsShow || IsCovered) return;
        var answers = Button.Node.Parent!.Children;
        if (Input.BackPressed) Input.UseBack();
        else if (!enter || answers.Count > 1) return;
        answers[0].Get<Button>()?.Click();
        InputField.Return();
    }

    /// <summary>A window that opens under it may want the keyboard, but gets it when this has been answered.</summary>
    protected override void OnAfterFrame()
    {
        if (IsShow && InputField.Interrupt() is { } opened) m_interrupted = opened;
    }

    /// <summary>By a later box.</summary>
    bool IsCovered => Node.Parent!.Children.Skip(Node.SiblingIndex + 1).Any(static other => other.Active);
}

public enum MessageBoxButtons
{
    OK, OKCancel, AbortRetryIgnore, YesNoCancel, YesNo, RetryCancel,
}

/// <summary>Their names are text keys, and the names of what they answer.</summary>
public enum MessageBoxButton
{
    OK, Cancel, Yes, No, Retry, Abort, Ignore, Count,
}
