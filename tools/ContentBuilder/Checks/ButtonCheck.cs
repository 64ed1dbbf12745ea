using Skarn.Client;

namespace Skarn.ContentBuilder;

/// <summary>Components that open or close a window when the button beside them is clicked.</summary>
sealed class ButtonCheck : IContentCheck
{
    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        foreach (var (file, template) in content.Files<Template>())
        {
            var opening = template.Root.GetAllBelow<WindowShowButtonControl>(includeInactive: true);
            var closing = template.Root.GetAllBelow<WindowCloseButtonControl>(includeInactive: true);
            foreach (var control in opening.Concat<Component>(closing).Where(static control => !control.Node.Get<Button>()))
            {
                var name = control.GetType().Name;
                // Else it came with another template, which is told of itself.
                if (file.Says($"<{name}")) yield return file.Error($"{name} does nothing on '{control.Node.Name}', which has no Button", $"<{name}");
            }
            if (opening.Any(static control => control.windowName == "") && file.Says($"<{nameof(WindowShowButtonControl)}"))
                yield return file.Error("which window? It needs a windowName", $"<{nameof(WindowShowButtonControl)}");
        }
    }
}
