using System.Globalization;
using System.Text.RegularExpressions;

namespace Skarn.Client;

/// <summary>Where the player writes. Lines that can be sent go to whoever listens.</summary>
public sealed partial class ChatInputWindow : Component
{
    const string VoiceMark = "@@";
    const double Pause = 0.5;

    double mLastSendTime = -Pause;

    /// <summary>What the tips say to nothing, to too much, and to what would be taken for a voice.</summary>
    public string nullContentKey = "", tooLongKey = "", illegalKey = "";
    public ChatInputErrorWindow inputErrorTips = null!;
    public InputField inputField = null!;
    public Button confirmButton = null!, chooseFaceButton = null!;
    /// <summary>Characters of a typed line; 0 for any number.</summary>
    public int maxInputLength = ChatLine.Longest;
    /// <summary>None where nothing records voices.</summary>
    public MicroPhoneButton? microPhoneButton;
    public ChooseChatFaceWindow chooseFaceWindow = null!;
    public EventList<string> OnInputConfirm = new();

    [GeneratedRegex(@"<sprite=\d*$")]
    static partial Regex UnfinishedFace { get; }

    /// <summary>With faces as codes.</summary>
    public string content
    {
        get => ChatFace.ToCodes(inputField.text);
        set
        {
            inputField.text = ChatFace.ToPictures(value);
            inputField.MoveToEnd();
        }
    }

    protected override void OnCreated()
    {
        confirmButton.onClick += OnConfirmButtonClicked;
        chooseFaceButton.onClick += chooseFaceWindow.SwitchShowClose;
        chooseFaceWindow.onIconSelected += OnFaceIconSelected;
        inputField.onChanged += OnInputFieldValueChanged;
        microPhoneButton?.realTimeVoice = false;
        microPhoneButton?.onVoiceRecorded += OnVoiceMessageRecorded;
    }

    /// <summary>Also a line that is refused afterwards begins a new pause.</summary>
    bool MaySend()
    {
        if (Time.Now - mLastSendTime < Pause)
        {
            PopInfoWindow.ShowInfo(TextManager.GetText("sendChatCD"));
            return false;
        }
        mLastSendTime = Time.Now;
        return true;
    }

    void OnConfirmButtonClicked()
    {
        // Enter has ended the writing, but a talk goes on.
        inputField.Activate();
        if (!MaySend()) return;
        var line = content.Trim().Replace("\r", "").Replace("\n", "");
        var problem = line == "" ? nullContentKey
            : maxInputLength > 0 && line.Length > maxInputLength ? tooLongKey
            : line.StartsWith(VoiceMark, StringComparison.Ordinal) ? illegalKey
            : null;
        if (problem != null)
        {
            inputErrorTips.Show(TextManager.GetText(problem));
            return;
        }
        OnInputConfirm.Raise(line);
        inputField.text = "";
    }

    void OnFaceIconSelected(int number)
    {
        if (MaySend()) OnInputConfirm.Raise(ChatFace.LineOf(number));
    }

    void OnVoiceMessageRecorded((int Id, float Seconds) voice)
    {
        if (MaySend()) OnInputConfirm.Raise(string.Create(CultureInfo.InvariantCulture, $"{VoiceMark}{voice.Id}|{voice.Seconds:F1}"));
    }

    /// <summary>A face of which a part was deleted goes as a whole.</summary>
    void OnInputFieldValueChanged(string text) => inputField.text = UnfinishedFace.Replace(text, "").Replace("<sprite=/D>", "");
}
