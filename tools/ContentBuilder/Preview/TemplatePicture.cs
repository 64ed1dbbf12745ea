using Skarn.Client;

namespace Skarn.ContentBuilder;

/// <summary>Shows a template as the game will, in a picture file.</summary>
public static class TemplatePicture
{
    /// <summary>Long enough for everything to have sprung up.</summary>
    const float Settled = 1;

    /// <summary>The template is written "bundle:name".</summary>
    public static void Save(string bundleFolder, string template, string path, int width = 1280, int height = 720)
    {
        GameLoop.Restart();
        Screen.Resize(width, height);
        var set = new BundleSet();
        foreach (var name in BundleManifest.Load(Path.Combine(bundleFolder, PlatformName.Current))?.Names ?? []) set.Open(name, File.ReadAllBytes(Path.Combine(bundleFolder, name)));

        var colon = template.IndexOf(':');
        var canvas = new Node("Canvas");
        canvas.Add<Canvas>();
        LoadTexts(bundleFolder);
        var shown = set.Find(template[..Math.Max(0, colon)])?.Take<Template>(template[(colon + 1)..])?.Clone(canvas);
        // Windows hide when they wake. Only their looks are wanted: their code would ask for a game that is not there.
        shown?.Get<Window>()?.window?.Active = true;
        Step(Settled);
        // Nodes of this name show how they look under a finger.
        var id = 0;
        foreach (var rect in canvas.GetAllBelow<Rect>())
            if (rect.Node.Name == "pressed") InputFeed.TouchDown(++id, rect.screenCenter);
        Step(0.2f);

        var painter = new Painter(width, height);
        painter.Clear(Color.Black);
        painter.DrawScreen();
        painter.Save(path);
    }

    /// <summary>In the language of the system.</summary>
    static void LoadTexts(string bundleFolder)
    {
        AppFolders.Content = bundleFolder;
        CoroutineHandler.StartStaticCoroutine(AssetBundleManager.Initialize());
        var load = CoroutineHandler.StartStaticCoroutine(TextManager.LoadDatabase())!;
        while (!load.IsDone) GameLoop.Current.Step(Time.FixedDelta);
    }

    static void Step(float seconds)
    {
        for (var time = 0f; time < seconds; time += Time.FixedDelta) GameLoop.Current.Step(Time.FixedDelta);
    }
}
