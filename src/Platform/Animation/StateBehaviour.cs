namespace Skarn.Platform;

/// <summary>
/// What an animator's state does besides moving joints. Written inside a state of its controller; each animator has objects
/// of its own.
/// </summary>
[Authored]
public abstract class StateBehaviour
{
    protected internal virtual void OnStateEntered(Animator animator, StateInfo state) { }
    /// <summary>In every frame in the state but the one that enters it.</summary>
    protected internal virtual void OnStateFrame(Animator animator, StateInfo state) { }
    protected internal virtual void OnStateLeft(Animator animator, StateInfo state) { }

    /// <summary>For behaviours of a state that has states inside: before the first of them is chosen.</summary>
    protected internal virtual void OnMachineEntered(Animator animator) { }
    protected internal virtual void OnMachineLeft(Animator animator) { }

    internal StateBehaviour Copy() => (StateBehaviour)MemberwiseClone();
}

/// <summary>
/// Where an animator's layer stands. The normalised time is the time in the state over the length of its movement: 2.5 is
/// half-way through the third round.
/// </summary>
public readonly record struct StateInfo(string Name, float NormalizedTime, int Layer);
