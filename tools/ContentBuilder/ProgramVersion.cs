namespace Skarn.ContentBuilder;

/// <summary>Changes whenever code changes that has a say in the result.</summary>
static class ProgramVersion
{
    /// <summary>This program and the platform layer: what importers are made of.</summary>
    public static string Importers { get; } = $"{typeof(ProgramVersion).Module.ModuleVersionId} {typeof(Asset).Module.ModuleVersionId}";

    /// <summary>Also the whole game, whose classes content names.</summary>
    public static UInt128 Everything { get; } = ContentHash.Of(
        [.. Directory.EnumerateFiles(AppContext.BaseDirectory, "Skarn.*.dll").Order(StringComparer.Ordinal).SelectMany(File.ReadAllBytes)]);
}
