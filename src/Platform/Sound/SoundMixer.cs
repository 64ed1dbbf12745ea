namespace Skarn.Platform;

/// <summary>The groups that sounds belong to, and how loud each is.</summary>
public sealed class SoundMixer : DataAsset
{
    public SoundGroup[] Groups = [];
    /// <summary>The first one holds at the start.</summary>
    public SoundSnapshot[] Snapshots = [];

    protected internal override void OnLoaded()
    {
        foreach (var group in Groups) group.Parent = FindGroup(group.Path[..Math.Max(0, group.Path.LastIndexOf('/'))]);
        if (Snapshots.Length > 0) TransitionTo(Snapshots[0].Name, 0);
    }

    /// <summary>By its whole path, such as "Music/BGM".</summary>
    public SoundGroup? FindGroup(string path) => Array.Find(Groups, group => group.Path == path);

    /// <summary>Sets the volume that content exposes under this name, in decibels. Unknown names are ignored.</summary>
    public void SetFloat(string parameter, float decibels)
    {
        foreach (var group in Groups)
            if (group.Parameter == parameter) group.Exposed = decibels;
    }

    /// <summary>An unknown name leaves everything as it is.</summary>
    public void TransitionTo(string snapshot, float seconds)
    {
        if (Array.Find(Snapshots, known => known.Name == snapshot) is not { } wanted) return;
        foreach (var group in Groups) group.MoveTo(wanted.Volumes.GetValueOrDefault(group.Path), seconds);
    }
}

/// <summary>How much softer groups are for a while, such as during a load; in decibels, by path.</summary>
public sealed class SoundSnapshot
{
    public string Name = "";
    public Dictionary<string, float> Volumes = [];
}
