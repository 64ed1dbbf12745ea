namespace Skarn.Client;

/// <summary>Loads stages together with its scene, so that nobody waits for them later.</summary>
public sealed class StageLoader : Component, IPreloadHandle
{
    public string[] stages = [];

    public float Progress { get; private set; }

    protected override void OnCreated() => Register();

    public void Register() => PreloadManager.Add(this);

    public Steps Preload()
    {
        Progress = 0;
        for (var i = 0; i < stages.Length; i++)
        {
            yield return CoroutineHandler.StartStaticCoroutine(StageManager.LoadStage(stages[i]));
            // Full only with the last one.
            if (stages.Length > 1) Progress = i / (stages.Length - 1);
        }
        Progress = 1;
    }
}
