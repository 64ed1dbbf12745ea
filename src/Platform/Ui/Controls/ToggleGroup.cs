namespace Skarn.Platform;

/// <summary>Of the toggles that name it, one at most is on.</summary>
public sealed class ToggleGroup : Component
{
    readonly List<Toggle> _toggles = [];

    /// <summary>Whether the player can turn off the one that is on.</summary>
    public bool canBeEmpty;

    internal void Add(Toggle toggle)
    {
        if (!_toggles.Contains(toggle)) _toggles.Add(toggle);
    }

    internal void Remove(Toggle toggle) => _toggles.Remove(toggle);

    internal void TurnOffOthers(Toggle chosen)
    {
        // From a copy: a handler may show or hide toggles.
        foreach (var toggle in _toggles.ToArray())
            if (toggle != chosen) toggle.isOn = false;
    }
}
