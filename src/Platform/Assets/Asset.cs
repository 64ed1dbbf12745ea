using System.Text.Json.Serialization;

namespace Skarn.Platform;

/// <summary>One authored thing: a picture, a sound, a template, a table. It stays alive after its bundle is released.</summary>
public abstract class Asset
{
    /// <summary>The name under which its bundle lists it. Names are contracts: tables use them as keys.</summary>
    [JsonIgnore]
    public string Name { get; set; } = "";

    public override string ToString() => $"{GetType().Name} '{Name}'";
}
