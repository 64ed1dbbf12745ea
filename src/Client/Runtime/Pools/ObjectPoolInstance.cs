using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>Brings its node back to the pool when the node is switched off.</summary>
public sealed class ObjectPoolInstance : Component
{
    public string key = "";

    /// <summary>How often it has come back.</summary>
    [JsonIgnore] public int uses { get; private set; }

    protected override void OnDisabled()
    {
        // It may have gone with its parent, and must not come back with it: others have it by then.
        Node.Active = false;
        uses++;
        ObjectPoolDatabase.Push(key, Node);
    }
}
