namespace Skarn.Client;

/// <summary>What a card shows. Whoever changes it says so by <see cref="SetDirt"/>.</summary>
public class BaseCardData
{
    /// <summary>What it stands for: a hero, a player, a title.</summary>
    public object? key;
    public bool enable, selected;

    public event Action<BaseCardData>? onChanged;
    public event Action<BaseCardData>? onClick;

    public void SetDirt() => onChanged?.Invoke(this);
    public void Click() => onClick?.Invoke(this);
}
