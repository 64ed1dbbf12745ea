namespace Skarn.Client;

/// <summary>Whatever a tooltip can explain.</summary>
public interface IDescribable
{
    string GetTitle();
    Sprite? GetIcon();
    string GetDescription();
}
