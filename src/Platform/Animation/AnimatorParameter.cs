namespace Skarn.Platform;

/// <summary>A value by which code tells an animator what goes on.</summary>
public sealed class AnimatorParameter(AnimatorParameter.Kind type)
{
    public enum Kind
    {
        Float,
        Int,
        Bool,
        /// <summary>A switch that goes off by itself once a transition has followed it.</summary>
        Trigger,
    }

    public string Name { get; set; } = "";
    public Kind Type => type;
    /// <summary>At the beginning; 0 and 1 for a switch.</summary>
    public double Value { get; set; }
}
