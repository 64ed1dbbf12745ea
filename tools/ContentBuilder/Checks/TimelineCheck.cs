/*
 * Goes through the directors in each template, inactive ones included, and reports each binding
 * whose name matches no track of the director's timeline.
 */
namespace Skarn.ContentBuilder;

/// <summary>What a director binds by name must be a track of its timeline.</summary>
sealed class TimelineCheck : IContentCheck
{
    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        foreach (var (file, template) in content.Files<Template>())
        {
            foreach (var director in template.Root.GetAllBelow<Director>(includeInactive: true))
            {
                // Without a timeline there are no tracks to compare with, so its bindings go
                // unchecked.
                if (director.Timeline is not { } timeline) continue;
                foreach (var binding in director.Bindings.Where(binding => !timeline.Tracks.Any(track => track.Name == binding.Name)))
                    yield return file.Error($"the timeline '{timeline.Name}' has no track '{binding.Name}'", $"name=\"{binding.Name}\"", $"\"{timeline.Name}\"");
            }
        }
    }
}
