namespace Skarn.Client;

/// <summary>Gives a label its text when it wakes. Labels in window templates need none: their text is a key already.</summary>
public sealed class TextWithKeyControl : Component
{
    [TextKey] public string key = "";
    /// <summary>The one beside it when nothing is said.</summary>
    public Label? text;

    protected override void OnCreated() => UpdateText();

    public void UpdateText()
    {
        text ??= Get<Label>();
        text?.text = TextManager.GetText(key);
    }
}
