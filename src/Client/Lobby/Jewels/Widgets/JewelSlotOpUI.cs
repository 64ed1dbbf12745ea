/*
 * Offers the jewels for one slot and keeps that slot in target, so that a choice can be matched to
 * it.
 */
namespace Skarn.Client;

/// <summary>What fits an empty slot.</summary>
public sealed class JewelSlotOpUI : JewelContainerUI
{
    public Button getJewelButton = null!;

    public event Action? onGetEvent;

    /// <summary>
    /// Null until the first Show.
    /// </summary>
    public JewelSlot? target { get; private set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        getJewelButton.onClick += () => onGetEvent?.Invoke();
    }

    public void Show(JewelSlot slot, Jewel[] jewels)
    {
        target = slot;
        Show();
        Refresh(jewels);
    }
}
