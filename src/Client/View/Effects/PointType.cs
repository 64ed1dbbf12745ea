namespace Skarn.Client;

/// <summary>The places on a model to which things are attached.</summary>
public enum PointType
{
    None = -1,
    Pos = 0,
    Attack = 1,
    Hit = 2,
    Head = 3,
    Center = 4,
    LeftHand = 5,
    RightHand = 6,
    Foot = 7,
    Heart = 8,
    Hud = 9,
}
