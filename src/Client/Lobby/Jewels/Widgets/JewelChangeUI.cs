/*
 * Lists the jewels offered for a swap and keeps the chosen one in target until the player confirms
 * or goes back.
 */
namespace Skarn.Client;

/// <summary>What could take the place of a jewel.</summary>
public sealed class JewelChangeUI : JewelContainerUI
{
    public Button backButton = null!, changeButton = null!;

    public event Action? onBack;
    public event Action<Jewel>? onChange;

    public Jewel? target { get; private set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        backButton.onClick += () => onBack?.Invoke();
        changeButton.onClick += () => onChange?.Invoke(target!);
        onSelect += Choose;
    }

    public void Show(IEnumerable<Jewel> jewels)
    {
        Show();
        Refresh(jewels);
        // The new list starts without a choice, so the target of an earlier show must go too.
        Choose(null);
    }

    void Choose(Jewel? jewel)
    {
        target = jewel;
        // The click passes target on as not null, so the button is blocked without one.
        changeButton.interactable = jewel != null;
    }
}
