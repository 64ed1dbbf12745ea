using Skarn.Client;

namespace Skarn.ContentBuilder;

/// <summary>Windows are found by the name of their class; those without a class of their own by that of their file alone.</summary>
sealed class WindowCheck : IContentCheck
{
    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        foreach (var (file, template) in content.Files<Template>().Where(static one => one.File.Bundle.StartsWith(WindowDatabase.AssetBundlePath, StringComparison.Ordinal)))
        {
            if (template.Root.Get<Window>() is not { } window) yield return file.Error($"it never opens: the first node needs a window, <{template.Name} />");
            else if (window.GetType() != typeof(Window) && window.GetType().Name != template.Name) yield return file.Error($"ShowWindow<{window.GetType().Name}>() looks for a file of that name", $"<{window.GetType().Name}");
        }
    }
}
