namespace Skarn.ContentBuilder;

/// <summary>What tells an asset from others of its class, mostly a number: of two that share it one would be lost.</summary>
sealed class UniqueCheck<T>(string member, Func<T, object> value) : IContentCheck where T : Asset
{
    public IEnumerable<ContentError> Check(CheckedContent content) => content.Files<T>()
        .GroupBy(one => value(one.Asset))
        .SelectMany(same => same.Skip(1).Select(one => one.File.Error($"the {member} {same.Key} is that of {same.First().File.Path} already", $"\"{member}\"")));
}
