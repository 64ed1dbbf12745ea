namespace Skarn.Platform;

/// <summary>
/// A plain class that templates and other XML content may write inside a component, such as one entry of a list.
/// Each clone gets objects of its own. Classes below a marked one count as marked.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class AuthoredAttribute : Attribute;
