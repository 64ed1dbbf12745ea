namespace Skarn.Client;

/// <summary>
/// One use of an instance from the pool. Instances go home by themselves and are lent to others at once: who keeps one for longer
/// asks here whether it is still theirs.
/// </summary>
public readonly struct PoolLoan(Node? instance)
{
    readonly ObjectPoolInstance? _origin = instance?.Get<ObjectPoolInstance>();
    readonly int _use = instance?.Get<ObjectPoolInstance>()?.uses ?? 0;

    public bool Holds => instance && (_origin == null || _origin.uses == _use);

    /// <summary>None when it has gone home.</summary>
    public Node? Instance => Holds ? instance : null;

    public void Return() => Instance?.Active = false;
}
