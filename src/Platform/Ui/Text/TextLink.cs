namespace Skarn.Platform;

/// <summary>A part of a label's text that can be touched by itself.</summary>
/// <param name="Id">What the text's author calls it.</param>
/// <param name="Text">Its letters without tags.</param>
/// <param name="Index">Its place among the links of the label.</param>
public readonly record struct TextLink(string Id, string Text, int Index);
