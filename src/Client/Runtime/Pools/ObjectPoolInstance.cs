namespace Skarn.Client;

/// <summary>Brings its node back to the pool when the node is switched off.</summary>
public sealed class ObjectPoolInstance : Component
{
    public string key = "";

    protected override void OnDisabled() => ObjectPoolDatabase.Push(key, Node);
}
