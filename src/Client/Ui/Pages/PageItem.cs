using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>What the player touches to see a page of a <see cref="PageControl"/>.</summary>
public sealed class PageItem : Component
{
    Toggle? toggle;

    public EventList onToggleOpen = new(), onToggleClose = new();

    [JsonIgnore] public PageControl pageControl = null!;
    [JsonIgnore] public int index;

    public bool On { set => toggle?.isOn = value; }

    protected override void OnStarted()
    {
        toggle = Node.GetOrAdd<Toggle>();
        toggle.isOn = false;
        toggle.group = Node.GetAbove<ToggleGroup>();
        toggle.onChanged += on =>
        {
            if (on) pageControl.OnPageChanged(index);
        };
        if (index == pageControl.getIndex()) toggle.isOn = true;
        // Only now: the page that is shown at first was not opened by anybody.
        toggle.onChanged += on => (on ? onToggleOpen : onToggleClose).Raise();
    }
}
