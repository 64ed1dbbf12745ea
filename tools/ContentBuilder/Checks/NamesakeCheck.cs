namespace Skarn.ContentBuilder;

/// <summary>Assets that the game finds by calling them like an asset of another class: without that nobody ever asks for them.</summary>
sealed class NamesakeCheck<T, TNamesake>(string folder) : IContentCheck where T : Asset where TNamesake : Asset
{
    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        var names = content.All<TNamesake>().Select(static asset => asset.Name).ToHashSet();
        return content.Files<T>().Where(one => !names.Contains(one.Asset.Name)).Select(one => one.File.Error($"it is for nothing: there is no {folder}/{one.Asset.Name}.json"));
    }
}
