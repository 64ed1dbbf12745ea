namespace Skarn.Platform;

/// <summary>Places things below its node whenever the layout passes.</summary>
interface IArranger
{
    void Arrange(Rect rect);
}
