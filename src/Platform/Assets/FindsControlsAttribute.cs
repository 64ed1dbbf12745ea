namespace Skarn.Platform;

/// <summary>
/// Templates need not say where the controls of such a component are: each public field for a node or component takes the one
/// whose id is the field's name. A field that may not be none must find its control, else the content is broken.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FindsControlsAttribute : Attribute;
