namespace Skarn.Client;

/// <summary>Time that nothing counts yet: it stands at zero.</summary>
public sealed class EnrollStatePanel : Component
{
    public Label? timeText;

    protected override void OnFrame() => timeText?.text = $@"{TimeSpan.Zero:hh\ \:\ mm\ \:\ ss}";
}
