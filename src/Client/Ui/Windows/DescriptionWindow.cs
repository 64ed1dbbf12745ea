namespace Skarn.Client;

/// <summary>A title and a text to read.</summary>
public sealed class DescriptionWindow : Window
{
    public Label? titleText, contentText;

    public static void Show(string title, string content) => WindowDatabase.ShowWindow<DescriptionWindow>(window =>
    {
        window.titleText?.text = title;
        window.contentText?.text = content;
    });
}
