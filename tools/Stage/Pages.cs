namespace Skarn.Stage;

/// <summary>Controls with sample content: what <c>--page</c> can show.</summary>
static class Pages
{
    public static readonly Dictionary<string, Func<StageScene, Component>> All = new()
    {
        ["lists"] = static stage => new ListsPage { Stage = stage },
    };

    /// <summary>The template of that name, with the class that fills it.</summary>
    public static Steps Show(string name)
    {
        var stage = new StageScene();
        yield return GameLoop.Current.Routines.Start(stage.Load());
        new Node("camera").Add<Camera>();
        stage.Take<Template>($"stage:{name}").Clone().Add(All[name](stage));
    }
}
