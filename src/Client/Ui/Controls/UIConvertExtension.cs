namespace Skarn.Client;

/// <summary>Shows attributes of objects in controls. Values of a kind that a control cannot show leave it as it is.</summary>
public static class UIConvertExtension
{
    /// <summary>The format is the key of a text into which the value is put; the value alone is shown without one.</summary>
    public static void AttrToText(this Label? label, VarData attribute, string? formatString = null) =>
        label?.text = string.IsNullOrEmpty(formatString) ? attribute.ToString() : TextManager.GetText(formatString, attribute.ToString());

    /// <summary>The portrait of that number.</summary>
    public static void AttrToIcon(this Image? image, VarData attribute)
    {
        if (attribute.nType == VarType.Int32) image?.sprite = PlayerIconDatabase.GetIcon((int)attribute);
    }

    public static void AttrToSlider(this Slider? slider, VarData value, VarData maximum)
    {
        if (slider == null || value.nType is not (VarType.Int32 or VarType.Int64 or VarType.Float)) return;
        slider.wholeNumbers = value.nType != VarType.Float;
        slider.maxValue = (float)maximum;
        slider.value = (float)value;
    }

    public static void AttrToSliderImage(this SliderImage? image, VarData attribute)
    {
        if (attribute.nType == VarType.Int32) image?.Value = (int)attribute;
    }

    public static void AttrToProgressImage(this ProgressImage? image, VarData attribute)
    {
        if (attribute.nType == VarType.Float) image?.Progress = (float)attribute;
    }

    public static void AttrToSwitchImage(this SwitchImage? image, VarData attribute)
    {
        if (attribute.nType == VarType.Int32) image?.Value = (int)attribute;
    }

    public static void AttrToToggle(this Toggle? toggle, VarData attribute)
    {
        if (attribute.nType is VarType.Boolean or VarType.Int32) toggle?.isOn = (int)attribute > 0;
    }
}
