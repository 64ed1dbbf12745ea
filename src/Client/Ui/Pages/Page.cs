namespace Skarn.Client;

/// <summary>One page of a <see cref="PageContainer"/>.</summary>
[Authored]
public sealed class Page
{
    /// <summary>What it stands for, for those who look for it.</summary>
    public object? key;
    /// <summary>What it shows.</summary>
    public Rect? control;
    public PageButton? button;
}
