namespace Skarn.Stage;

/// <summary>What <c>--page</c> shows over the stage: templates of content/stage, each with the class that fills it.</summary>
static class Pages
{
    static readonly Dictionary<string, Func<StageScene, Component>> All = new()
    {
        ["cards"] = static stage => new CardsPage { Stage = stage },
        ["lists"] = static stage => new ListsPage { Stage = stage },
        ["texts"] = static _ => new TextsPage(),
    };

    public static IEnumerable<string> Names => All.Keys;

    public static void Show(string name, StageScene stage) => stage.Take<Template>($"stage:{name}").Clone().Add(All[name](stage));
}
