namespace Skarn.Client;

/// <summary>One page of a <see cref="PageControl"/>.</summary>
[Authored]
public sealed class PageData
{
    public PageItem pageButton = null!;
    public Label? label;
    public Node page = null!;
}
