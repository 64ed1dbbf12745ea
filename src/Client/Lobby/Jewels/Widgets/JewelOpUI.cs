/*
 * Shows the jewel of one slot and raises events to take it out or change it; Show keeps the slot
 * in target, so that listeners can tell which one is meant.
 */
namespace Skarn.Client;

/// <summary>The jewel in the chosen slot.</summary>
public sealed class JewelOpUI : JewelUI
{
    public Button unequipButton = null!, changeButton = null!;

    public event Action? onUnequipEvent;
    public event Action<Jewel>? onChangeEvent;

    public JewelSlot? target { get; private set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        unequipButton.onClick += () => onUnequipEvent?.Invoke();
        changeButton.onClick += () => onChangeEvent?.Invoke(jewel!);
    }

    public void Show(JewelSlot slot)
    {
        target = slot;
        Show();
        // The slot's jewel may be null; the change button counts on there being one.
        Refresh(slot.jewel);
    }
}
