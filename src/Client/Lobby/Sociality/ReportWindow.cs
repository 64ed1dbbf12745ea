/*
 * Collects the reason for a report and hands it to the callback: true with the text on OK, false
 * with an empty text on cancel. The handlers of the toggles limit the choice: own words exclude
 * the offered reasons, and three ticked reasons lock the rest. Ticked reasons are joined by '|',
 * and Choose splits such a text to tick them again.
 */
namespace Skarn.Client;

/// <summary>Asks what somebody has done: up to three of the reasons that are offered, or one in the player's own words.</summary>
public sealed class ReportWindow : Window
{
    const int MostReasons = 3, LongestReason = 128;

    [Authored]
    public sealed class OptionItem
    {
        public Toggle optionToggle = null!;
        /// <summary>What it says is the reason.</summary>
        public Label optionText = null!;
    }

    public Label titleText = null!;
    public OptionItem[] optionItems = [];
    /// <summary>One of the options: that for own words.</summary>
    public Toggle customToggle = null!;
    public InputField inputField = null!;
    public Button okButton = null!, cancelButton = null!;

    Action<bool, string>? onResult;

    /// <summary>With a reason that was given before, but did not arrive.</summary>
    public static void Ask(string name, Action<bool, string> callback, string reason = "") => WindowDatabase.ShowWindow<ReportWindow>(window =>
    {
        // Has to come before Choose, because Show switches off the toggles that Choose sets.
        window.Show(name, callback);
        window.Choose(reason);
    });

    protected override void OnInit()
    {
        foreach (var item in optionItems) item.optionToggle.onChanged += _ => OnOptionChanged(item);
        customToggle.onChanged += on =>
        {
            inputField.interactable = on;
            if (on) inputField.Activate();
        };
        okButton.onClick += Confirm;
        cancelButton.onClick += Cancel;
    }

    /// <summary>The callback hears whether the player reports the other, and why.</summary>
    public void Show(string name, Action<bool, string> callback)
    {
        titleText.text = TextManager.GetText("ReportWindowTitle", TextManager.WithoutTags(name));
        foreach (var item in optionItems) item.optionToggle.isOn = false;
        inputField.interactable = customToggle.isOn;
        onResult = callback;
        Show();
    }

    protected override void OnShow() => inputField.text = "";

    void Choose(string reason)
    {
        // "A|B" ticks the options labelled A and B. A piece that matches no label is passed over,
        // and so is the label of customToggle, which is no reason in itself.
        foreach (var text in reason.Split('|', StringSplitOptions.RemoveEmptyEntries))
            if (Array.Find(optionItems, item => item.optionText.text == text) is { } item && item.optionToggle != customToggle) item.optionToggle.isOn = true;
        // Only a text that ticked nothing is taken for the player's own words and put into the
        // field whole.
        if (reason == "" || Array.Exists(optionItems, static item => item.optionToggle.isOn)) return;
        customToggle.isOn = true;
        inputField.text = reason;
    }

    void OnOptionChanged(OptionItem changed)
    {
        if (changed.optionToggle == customToggle)
        {
            foreach (var item in optionItems)
            {
                if (item == changed) continue;
                // If this brings the handler back for the other option, it does nothing there, as
                // customToggle is on.
                if (customToggle.isOn) item.optionToggle.isOn = false;
                SetSelectable(item, !customToggle.isOn);
            }
        }
        else if (!customToggle.isOn)
        {
            // The third tick makes the count 3 and locks what is not ticked. The three stay
            // selectable, so that taking one back makes the count 2 and frees the others.
            var isFull = optionItems.Count(static item => item.optionToggle.isOn) >= MostReasons;
            foreach (var item in optionItems) SetSelectable(item, !isFull || item.optionToggle.isOn);
        }
    }

    static void SetSelectable(OptionItem item, bool isSelectable)
    {
        item.optionToggle.interactable = isSelectable;
        item.optionText.color = item.optionText.color with { A = isSelectable ? 1 : 0.4f };
    }

    void Confirm()
    {
        var reason = customToggle.isOn ? inputField.text.Trim() : string.Join('|', from item in optionItems where item.optionToggle.isOn select item.optionText.text);
        if (customToggle.isOn && reason == "")
        {
            PopInfoWindow.Tell(TextManager.GetText("NeedCustomReportContent"));
            return;
        }
        // A reason of 140 characters loses its last 12. The minimum keeps the range inside a
        // shorter text, which would throw otherwise.
        onResult?.Invoke(true, reason[..Math.Min(reason.Length, LongestReason)]);
        Close();
    }

    void Cancel()
    {
        Close();
        onResult?.Invoke(false, "");
    }
}
