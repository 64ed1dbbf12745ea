using System.Globalization;
using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>A number that the player types, or changes with buttons.</summary>
public sealed class NumberUpDownControl : Component
{
    public float minValue, maxValue = 100, changeValue = 1;
    public bool integerNumber = true;
    public InputField contentInput = null!;
    public RepeatButton decButton = null!, incButton = null!;
    /// <summary>For large steps.</summary>
    public Button? minButton, maxButton;
    public int changeCount = 10;
    /// <summary>Whether a held button takes larger steps.</summary>
    public bool changeValueAccelerate = true;
    /// <summary>With every new number within the limits, whoever wrote it.</summary>
    public EventList<float> onValueChanged = new();

    /// <summary>0 while the text is no number.</summary>
    [JsonIgnore]
    public float value
    {
        get => TryRead(contentInput.text, out var number) ? number : 0;
        set => contentInput.text = value.ToString(integerNumber ? "F0" : "F2", CultureInfo.InvariantCulture);
    }

    /// <summary>With a point in every country, as the field takes no comma.</summary>
    static bool TryRead(string text, out float number) => float.TryParse(text, CultureInfo.InvariantCulture, out number);

    /// <summary>Passes a long range in some fifty steps. A short one keeps its single steps: nobody could stop within it.</summary>
    float HeldChange => changeValueAccelerate ? changeValue + Math.Max(0, (maxValue - minValue - 10 * changeValue) / 100) : changeValue;

    protected override void OnCreated()
    {
        contentInput.kind = integerNumber ? InputField.Kind.Digits : InputField.Kind.Decimal;
        if (contentInput.text == "") value = (maxValue + minValue) * 0.5f;
        contentInput.onChanged += OnInputContentChanged;
        decButton.onClick += () => DecValue(changeValue);
        incButton.onClick += () => IncValue(changeValue);
        decButton.onContinueClick += () => DecValue(HeldChange);
        incButton.onContinueClick += () => IncValue(HeldChange);
        minButton?.onClick += () => DecValue(changeCount);
        maxButton?.onClick += () => IncValue(changeCount);
    }

    /// <summary>False at the limit.</summary>
    public bool DecValue(float step)
    {
        if (value <= minValue) return false;
        value = Math.Max(value - step, minValue);
        return true;
    }

    /// <summary>False at the limit.</summary>
    public bool IncValue(float step)
    {
        if (value >= maxValue) return false;
        value = Math.Min(value + step, maxValue);
        return true;
    }

    void OnInputContentChanged(string text)
    {
        if (!TryRead(text, out var number)) return;
        if (number < minValue) value = minValue;
        else if (number > maxValue) value = maxValue;
        else onValueChanged.Raise(number);
    }
}
