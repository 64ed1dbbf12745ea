namespace Skarn.Platform;

/// <summary>A member that only sets others in a handier way: content can write it, clones do not copy it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ShorthandAttribute : Attribute;
