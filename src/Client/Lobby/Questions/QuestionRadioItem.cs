/*
 * Shows one answer of a question as a toggle, with a text field that appears only while an answer
 * allowing typed words is on. RefreshItem fills it, and each toggle change then goes to
 * toggleClickEvent.
 */
namespace Skarn.Client;

/// <summary>An answer to choose, some with room for the player's own words.</summary>
[FindsControls]
public sealed class QuestionRadioItem : Component
{
    public Label radioText = null!;
    public InputField inputField = null!;
    public Toggle toggle = null!;
    /// <summary>The field with its frame.</summary>
    public Node input = null!;

    public event Action<bool>? toggleClickEvent;

    public string answer { get; private set; } = "";
    public bool isInput { get; private set; }

    /// <summary>
    /// Call it once per item, since each call subscribes OnToggle again. Without a group, several
    /// items can be on together.
    /// </summary>
    public void RefreshItem(string answer, string text, bool isInput, ToggleGroup? group)
    {
        (this.answer, this.isInput) = (answer, isInput);
        radioText.text = text;
        input.Active = false;
        toggle.onChanged += OnToggle;
        if (group) toggle.group = group;
    }

    void OnToggle(bool isOn)
    {
        if (isInput)
        {
            input.Active = isOn;
            if (isOn) inputField.Activate();
        }
        toggleClickEvent?.Invoke(isOn);
    }
}
