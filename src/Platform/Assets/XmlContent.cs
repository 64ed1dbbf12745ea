using System.Xml.Linq;

namespace Skarn.Platform;

/// <summary>
/// Makes objects from XML: an element names a class, its attributes fill public fields and properties, its child elements
/// fill members that hold more than one text can say. Used by templates and by every other XML asset.
/// </summary>
public sealed class XmlContent(AssetReader asset)
{
    public AssetReader Asset => asset;

    /// <summary>The payload as XML with line numbers, or none after a report.</summary>
    public XElement? Parse() => throw new NotImplementedException();

    /// <summary>An object of the registered class that the element names; none, after a report, when it is unknown or no T.</summary>
    public T? Create<T>(XElement element) where T : class => throw new NotImplementedException();

    /// <summary>Fills the members of an object from the element's attributes and children.</summary>
    public void Fill(object target, XElement element) => throw new NotImplementedException();
}
