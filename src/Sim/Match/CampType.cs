namespace Skarn.Sim;

/// <summary>The sides of the camp mode.</summary>
public enum CampType
{
    None = -1,
    Blue = 0,
    Red = 1,
}
