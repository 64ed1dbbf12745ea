using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>A value out of a maximum, shown by a slider, a filled image and a text, whichever of them it has.</summary>
public sealed class ExSlider : Component
{
    public enum TextUpdateType { Manual, Value, ValueMaxValue, OtherValue }

    string m_spriteKey = "", m_otherValue = "";
    float m_value = 50, m_maxValue = 100;

    /// <summary>What is shown. In a template: what is put into <see cref="m_formatText"/> at first.</summary>
    public string m_text = "Text";

    /// <summary>Key of the text into which the shown values are put; they alone are shown without one.</summary>
    public string m_formatText = "";
    public bool m_wholeNumbers = true;
    public TextUpdateType m_textUpdateType;
    public Label? imageText, textLabel;
    public Slider? slider;
    /// <summary>Its share is the value itself, not the value's part of the maximum.</summary>
    public Image? sliderImage;

    /// <summary>Can be set only when nothing else decides about it.</summary>
    [JsonIgnore]
    public string text
    {
        get => m_text;
        set
        {
            if (m_textUpdateType == TextUpdateType.Manual) ShowText(Format(value));
        }
    }

    public string spriteText
    {
        get => m_spriteKey;
        set
        {
            m_spriteKey = value;
            if (value != "") imageText?.text = $"<sprite name={value}>";
        }
    }

    public float value
    {
        get => m_value;
        set
        {
            m_value = value;
            slider?.value = value;
            sliderImage?.fillAmount = value;
            if (m_textUpdateType != TextUpdateType.OtherValue) AutoUpdateText();
        }
    }

    public float maxValue
    {
        get => m_maxValue;
        set
        {
            m_maxValue = value;
            slider?.maxValue = value;
            // The former maximum may have cut it.
            slider?.value = m_value;
            if (m_textUpdateType != TextUpdateType.OtherValue) AutoUpdateText();
        }
    }

    public string otherValue
    {
        get => m_otherValue;
        set
        {
            m_otherValue = value;
            if (m_textUpdateType == TextUpdateType.OtherValue) AutoUpdateText();
        }
    }

    public Color color { set => imageText?.color = value; }
    public Color sliderColor { set => sliderImage?.color = value; }

    public void AutoUpdateText()
    {
        switch (m_textUpdateType)
        {
            case TextUpdateType.Value:
                ShowText(Format((int)m_value));
                break;
            case TextUpdateType.ValueMaxValue:
                ShowText(m_formatText == "" ? $"{(int)m_value}/{(int)m_maxValue}" : TextManager.GetText(m_formatText, (int)m_value, (int)m_maxValue));
                break;
            case TextUpdateType.OtherValue:
                ShowText(Format(m_otherValue));
                break;
        }
    }

    string Format(object shown) => m_formatText == "" ? $"{shown}" : TextManager.GetText(m_formatText, shown);

    void ShowText(string shown)
    {
        m_text = shown;
        textLabel?.text = shown;
    }

    protected override void OnCreated()
    {
        text = m_text;
        spriteText = m_spriteKey;
        value = m_value;
        maxValue = m_maxValue;
        AutoUpdateText();
        slider?.wholeNumbers = m_wholeNumbers;
    }
}
