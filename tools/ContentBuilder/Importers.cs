namespace Skarn.ContentBuilder;

static class Importers
{
    /// <summary>Every kind of source file, one line each.</summary>
    public static readonly IImporter[] All =
    [
    ];
}
