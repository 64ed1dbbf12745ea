namespace Skarn.Platform;

/// <summary>The states that an <see cref="Animator"/> can be in, written as text; see content/animators.</summary>
public sealed class AnimatorController : Asset
{
    internal AnimatorController() { }

    public IReadOnlyList<AnimatorParameter> Parameters => ParameterList;

    internal List<AnimatorParameter> ParameterList { get; } = [];
    /// <summary>From the lowest up: a higher one takes over the joints that its movement names.</summary>
    internal List<AnimatorState> Layers { get; } = [];
    internal List<StateBehaviour> Behaviours { get; } = [];
    /// <summary>What stays with the lowest layer, such as the legs of a hero that strikes while it runs.</summary>
    internal KeptJoints Kept { get; } = new();

    /// <summary>Joints by the beginnings of their names, and when they are kept.</summary>
    internal sealed class KeptJoints
    {
        public string[] Joints { get; set; } = [];
        public AnimatorCondition[] When { get; set; } = [];
    }

    internal int IndexOf(string parameter)
    {
        for (var i = 0; i < ParameterList.Count; i++)
            if (ParameterList[i].Name == parameter) return i;
        return -1;
    }
}
