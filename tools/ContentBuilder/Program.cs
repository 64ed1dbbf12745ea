using System.Reflection;
using Skarn.ContentBuilder;

if (args is ["picture", var bundles, var template, var picture, .. var size])
{
    AssetTypes.AddFrom(Assembly.Load("Skarn.Client"));
    GameLoop.Failed += Console.Error.WriteLine;
    if (size is [var width, var height]) TemplatePicture.Save(bundles, template, picture, int.Parse(width), int.Parse(height));
    else TemplatePicture.Save(bundles, template, picture);
    return 0;
}
if (args is ["sound", var soundBundles, var clip, var wave])
{
    SoundFile.Save(soundBundles, clip, wave);
    return 0;
}
if (args is ["key", var newKey]) return Try(() => Console.WriteLine($"updateKey=\"{UpdateKey.Make(newKey)}\""));
var keyFile = args is ["publish", _, _, "--key", var named, ..] ? named : null;
var words = keyFile == null ? args : [.. args[..3], .. args[5..]];
if (words is ["publish", var builtBundles, var offer, .. var pages] && pages.All(static page => page.Contains('=')))
{
    return Try(() =>
    {
        using var key = keyFile == null ? null : UpdateKey.Read(keyFile);
        var version = new Publisher(builtBundles, offer, key).Publish(pages.Select(static page => page.Split('=', 2)).ToDictionary(static page => page[0], static page => page[1]));
        Console.WriteLine($"Version {version} is published in {Path.GetFullPath(offer)}");
    });
}
if (args is not [var source, var target])
{
    Console.Error.WriteLine("usage: ContentBuilder <content folder> <bundle folder>");
    Console.Error.WriteLine("       ContentBuilder picture <bundle folder> <bundle:template> <picture.png> [<width> <height>]");
    Console.Error.WriteLine("       ContentBuilder sound <bundle folder> <bundle:clip> <file.wav>");
    Console.Error.WriteLine("       ContentBuilder key <file>");
    Console.Error.WriteLine("       ContentBuilder publish <bundle folder> <published folder> [--key <file>] [<channel>=<page of the newest program> ...]");
    return 2;
}

// The same classes that the game lets content name.
AssetTypes.AddFrom(Assembly.Load("Skarn.Client"));

var errors = new Builder(source, target).Run();
foreach (var error in errors) Console.WriteLine(error);
return errors.Count == 0 ? 0 : 1;

static int Try(Action action)
{
    try
    {
        action();
        return 0;
    }
    catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
    {
        Console.Error.WriteLine(e.Message);
        return 1;
    }
}
