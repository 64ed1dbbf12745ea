namespace Skarn.Platform;

/// <summary>One state of a controller. A state with states inside is a machine, each layer one of them.</summary>
sealed class AnimatorState
{
    string? _clip;

    public string Name { get; set; } = "";
    /// <summary>The model's movement while it lasts: the one of its own name when nothing is said.</summary>
    public string Clip { get => _clip ?? Name; set => _clip = value; }
    /// <summary>The parameter that multiplies the speed of the movement.</summary>
    public string? Speed { get; set; }

    [System.Text.Json.Serialization.JsonIgnore]
    public AnimatorState? Machine { get; init; }
    public List<AnimatorState> Inner { get; } = [];
    /// <summary>Ways out; those of a machine count in every state inside.</summary>
    public List<AnimatorTransition> Transitions { get; } = [];
    /// <summary>Where a machine begins, if not in its first state.</summary>
    public List<AnimatorTransition> Starts { get; } = [];
    /// <summary>Places in the controller's list.</summary>
    public List<int> Behaviours { get; } = [];

    public bool IsMachine => Inner.Count > 0;

    public bool IsInside(AnimatorState machine)
    {
        for (var state = this; state is not null; state = state.Machine)
            if (state == machine) return true;
        return false;
    }

    public AnimatorState? Find(string name) => Name == name ? this : Inner.Select(inner => inner.Find(name)).FirstOrDefault(static found => found is not null);
}

/// <summary>A way from one state to another.</summary>
sealed class AnimatorTransition
{
    public string State { get; set; } = "";
    public AnimatorCondition[] When { get; set; } = [];
    /// <summary>Rounds of the movement that must be over.</summary>
    public float After { get; set; }
    /// <summary>Seconds in which one pose passes into the other.</summary>
    public float Time { get; set; } = 0.1f;

    [System.Text.Json.Serialization.JsonIgnore]
    public AnimatorState? Target { get; set; }
}
