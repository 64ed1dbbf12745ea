namespace Skarn.Client;

/// <summary>A model's own movements, beside its animator: timelines ask for them by the names of their clips.</summary>
public sealed class AnimationList : Component
{
    public Item[] items = [];

    readonly Dictionary<string, AnimationClip> m_Clips = [];

    [Authored]
    public sealed class Item
    {
        public string key = "";
        public AnimationClip? clip;
    }

    protected override void OnCreated()
    {
        foreach (var item in items)
            if (item.clip != null) m_Clips[item.key] = item.clip;
    }

    public AnimationClip? GetClip(string key) => m_Clips.GetValueOrDefault(key);

    /// <summary>Gives a timeline's clips this model's movements. The timeline is everybody's: the next model does the same.</summary>
    public void Retarget(TimelineTrack track)
    {
        foreach (var clip in track.Clips)
        {
            if (clip is not PoseClip pose || GetClip(pose.Name) is not { } movement) continue;
            pose.Animation = movement;
            pose.Duration = movement.Length;
        }
    }
}
