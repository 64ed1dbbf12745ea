namespace Skarn.ContentBuilder;

/// <summary>Shows a template as the game will, in a picture file.</summary>
public static class TemplatePicture
{
    /// <summary>Long enough for everything to have sprung up.</summary>
    const float Settled = 1;

    /// <param name="bundleFolder"></param>
    /// <param name="template">bundle:name</param>
    /// <param name="path"></param>
    /// <param name="width"></param>
    /// <param name="height"></param>
    public static void Save(string bundleFolder, string template, string path, int width = 1280, int height = 720)
    {
        GameLoop.Restart();
        Screen.Resize(width, height);
        var set = new BundleSet();
        foreach (var name in BundleManifest.Load(Path.Combine(bundleFolder, PlatformName.Current))?.Names ?? []) set.Open(name, File.ReadAllBytes(Path.Combine(bundleFolder, name)));

        var colon = template.IndexOf(':');
        var canvas = new Node("Canvas");
        canvas.Add<Canvas>();
        set.Find(template[..Math.Max(0, colon)])?.Take<Template>(template[(colon + 1)..])?.Clone(canvas);
        for (var time = 0f; time < Settled; time += Time.FixedDelta) GameLoop.Current.Step(Time.FixedDelta);

        var painter = new Painter(width, height);
        painter.Clear(Color.Black);
        painter.DrawScreen();
        painter.Save(path);
    }
}
