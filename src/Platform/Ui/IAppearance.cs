using System.Numerics;

namespace Skarn.Platform;

/// <summary>Changes how its node and everything below is shown, without touching them.</summary>
interface IAppearance
{
    /// <summary>Multiplies every colour.</summary>
    Color Tint { get; }
    /// <summary>About the node's pivot.</summary>
    float Scale { get; }
    /// <summary>The whole movement about the node's pivot, in the canvas's space.</summary>
    Matrix3x2 Movement => Matrix3x2.CreateScale(Scale);
    /// <summary>Whether images and labels take their disabled looks; none leaves it as it is above.</summary>
    bool? Disabled { get; }
}
