namespace Skarn.Platform;

/// <summary>Which bundles belong to one version of the content, what each needs, and the hash of each file.</summary>
public sealed class BundleManifest
{
    public IReadOnlyList<string> Names => throw new NotImplementedException();

    public static BundleManifest Load(string path) => throw new NotImplementedException();
    public static BundleManifest Read(ReadOnlySpan<byte> file) => throw new NotImplementedException();

    /// <summary>Everything that must be open before its assets are taken, also what its dependencies need.</summary>
    public IReadOnlyList<string> DependenciesOf(string bundle) => throw new NotImplementedException();

    /// <summary>None when the bundle is not listed.</summary>
    public UInt128? HashOf(string bundle) => throw new NotImplementedException();
}
