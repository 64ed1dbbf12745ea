namespace Skarn.Platform;

/// <summary>Contents that know how large they want to be.</summary>
public interface ISized
{
    float PreferredWidth { get; }
    float PreferredHeight(float width);
}
