namespace Skarn.Platform;

/// <summary>
/// A table or setting written as text. Public fields are filled by name; fields of asset types are references.
/// Only classes that the program registers can be made: a bundle names them, it never brings code.
/// </summary>
public abstract class DataAsset : Asset
{
    /// <summary>Once for each asset, in the order in which its bundle lists them.</summary>
    protected internal virtual void OnLoaded() { }
}
