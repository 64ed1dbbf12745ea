namespace Skarn.Client;

/// <summary>A panel that is opened and closed in its place.</summary>
public sealed class AskforGiftForm : Component
{
    public void Show() => Node.Active = true;
    public void Close() => Node.Active = false;
}
