namespace Skarn.Platform;

/// <summary>A scene on its way in. When it is done the scene stands in place of the former one and its components are awake.</summary>
public sealed class SceneLoad : IWait
{
    SceneLoad() { }

    public bool IsDone { get; private set; }
    /// <summary>The scene was missing or broken: the former one still stands.</summary>
    public bool HasFailed { get; private set; }
    public float Progress { get; private set; }

    internal static SceneLoad Start(Func<Template?> take)
    {
        var load = new SceneLoad();
        GameLoop.Current.Routines.Start(load.Run(take));
        return load;
    }

    Steps Run(Func<Template?> take)
    {
        yield return null;
        var scene = take();
        // One frame in between, so that a progress bar moves.
        Progress = 0.5f;
        yield return null;
        if (scene is null)
        {
            HasFailed = true;
            End();
            yield break;
        }
        GameLoop.Current.ReplaceScene(() =>
        {
            scene.Root.EnterAsScene();
            End();
        });
    }

    void End()
    {
        Progress = 1;
        IsDone = true;
    }
}
