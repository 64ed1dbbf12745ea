namespace Skarn.Platform;

/// <summary>A movement of named joints, as written in a model recipe: each channel turns, shifts or scales one joint about one axis.</summary>
public sealed class AnimationClip : Asset
{
    public enum Channel { TurnX, TurnY, TurnZ, ShiftX, ShiftY, ShiftZ, SizeX, SizeY, SizeZ }

    /// <summary>Keys in order; their time runs from 0 to 1 over the clip's length; smooth steps between them.</summary>
    public readonly record struct Track(string Joint, Channel Channel, (float Time, float Value)[] Keys);

    public required float Length { get; init; }
    public bool Loop { get; init; }
    public required Track[] Tracks { get; init; }
}
