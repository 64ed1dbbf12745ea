namespace Skarn.Client;

/// <summary>A player of the match that was found: dark until he has confirmed it.</summary>
[FindsControls]
public sealed class EnrollPlayerItem : Component
{
    public Image iconImage = null!;
    public Label nameText = null!, levelText = null!;
    public Node readyImage = null!, blackImage = null!;

    public bool Ready
    {
        set
        {
            readyImage.Active = value;
            blackImage.Active = !value;
        }
    }
}
