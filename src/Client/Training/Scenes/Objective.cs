using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>A task of a training scene. Its node is on only while it is to be done; what does it, a component beside it knows.</summary>
public sealed class Objective : Component
{
    public string id = "";

    public event Action<Objective>? onCompleted;

    [JsonIgnore] public bool isCompleted { get; set; }

    protected override void OnStarted() => ObjectiveManager.current?.RegisterObjective(this);

    public void Complete()
    {
        isCompleted = true;
        Listeners.Call(onCompleted, listener => listener(this));
    }
}
