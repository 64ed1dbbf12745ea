using Skarn.Client;

namespace Skarn.ContentBuilder;

/// <summary>The simulation keeps heroes, bots, buffers and bullets in one table: of two with the same name one would be lost.</summary>
sealed class SharedNameCheck : IContentCheck
{
    public IEnumerable<ContentError> Check(CheckedContent content) => content.Files<DataAsset>()
        .Where(static one => one.Asset is RoleConfig or AIConfig or BufferConfig or BulletConfig)
        .GroupBy(static one => one.Asset.Name)
        .SelectMany(static same => same.Skip(1).Select(one => one.File.Error($"'{same.Key}' is the name of {same.First().File.Path} already")));
}
