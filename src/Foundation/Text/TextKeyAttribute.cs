namespace Skarn.Foundation;

/// <summary>The field holds the key of a text that players read: content that names one without a text does not build.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class TextKeyAttribute : Attribute;
