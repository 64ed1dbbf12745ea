namespace Skarn.Client;

/// <summary>Decides what becomes of a window whose close button was pressed.</summary>
public interface IWindowCloseHandler
{
    void Close(Window window);
}
