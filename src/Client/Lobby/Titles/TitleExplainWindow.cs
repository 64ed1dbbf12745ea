namespace Skarn.Client;

/// <summary>Says what the signs beside the names in a battle's details stand for.</summary>
public sealed class TitleExplainWindow : Window
{
    public Button cloesBtn = null!;

    protected override void OnInit() => cloesBtn.onClick += Close;
}
