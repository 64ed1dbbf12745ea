using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>
/// On the template of a thing that heroes summon. Its timeline has a <see cref="SummonPlayableTrack"/>, which plays what the thing is
/// told to do; when the timeline ends, the thing goes home to its pool.
/// </summary>
public sealed class SummonBehaviour : Component
{
    public enum State { Born, Destroy }

    /// <summary>Names, each once.</summary>
    readonly Queue<string> commandBuffer = [];

    /// <summary>Holds the timeline.</summary>
    public Director? director;

    /// <summary>By which its owner knows it.</summary>
    [JsonIgnore] public string key { get; set; } = "";

    public State state { get; private set; }

    /// <summary>None in the pool.</summary>
    public Node? owner { get; private set; }

    /// <summary>Of the last command.</summary>
    public Node? target { get; private set; }

    public bool hasCommandToExecute => commandBuffer.Count > 0;

    protected override void OnCreated() => director?.Stopped += _ => Node.Active = false;

    protected override void OnEnabled()
    {
        state = State.Born;
        director?.Play();
    }

    protected override void OnDisabled()
    {
        // The next owner must not find it following the last one.
        SetTarget(null);
        SetOwner(null);
        commandBuffer.Clear();
    }

    /// <summary>Whom it follows where its timeline says so.</summary>
    public void SetOwner(Node? value)
    {
        owner = value;
        foreach (var clip in MoveClips<FollowToTargetClip>()) Refer(clip.sourceRef, clip.targetRef, value);
    }

    /// <summary>At whom it looks where its timeline says so.</summary>
    public void SetTarget(Node? value)
    {
        target = value;
        foreach (var clip in MoveClips<AimToTargetClip>()) Refer(clip.sourceRef, clip.targetRef, value);
    }

    IEnumerable<T> MoveClips<T>() => director?.Timeline?.Tracks.OfType<MovePlayableTrack>().SelectMany(static track => track.Clips).OfType<T>() ?? [];

    void Refer(string sourceRef, string targetRef, Node? value)
    {
        director!.Refer(sourceRef, Node);
        director.Refer(targetRef, value);
    }

    public void Delete()
    {
        commandBuffer.Clear();
        state = State.Destroy;
    }

    public void PushCommand(string command)
    {
        if (command != "" && !commandBuffer.Contains(command)) commandBuffer.Enqueue(command);
    }

    public string PopCommand() => commandBuffer.Dequeue();
}
