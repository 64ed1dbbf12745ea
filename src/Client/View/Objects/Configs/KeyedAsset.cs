namespace Skarn.Client;

// Entries of the view's configurations. What is missing is skipped.

public sealed class KeyedPrefab
{
    public string key = "";
    public Node? prefab;

    /// <summary>How many are made before the battle; read only in <see cref="CommonVisualConfig"/>.</summary>
    public int count;
}

public sealed class KeyedPlayable
{
    public string key = "";
    public TimelineAsset? playable;
}

public sealed class KeyedAudio
{
    public string key = "";
    public SoundClip? clip;
}

public sealed class KeyedBullet
{
    /// <summary>The name under which the simulation tells of it.</summary>
    public string key = "";
    public BulletVisualConfig? bullet;
}
