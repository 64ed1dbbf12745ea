namespace Skarn.Client;

/// <summary>Nobody sees its scene before the ground beside it is painted. Only the sea would be there.</summary>
public sealed class GroundLoader : Component, IPreloadHandle
{
    public float Progress => IsPainted ? 1 : 0;

    bool IsPainted => !this || Get<GroundPainter>() is not { IsDone: false };

    protected override void OnCreated() => Register();

    public void Register() => PreloadManager.Add(this);

    public Steps Preload()
    {
        yield return Wait.Until(() => IsPainted);
    }
}
