namespace Skarn.Platform;

/// <summary>One thing done on the keyboard while text is edited: a typed text, or a key with what was held beside it.</summary>
public readonly record struct KeyStroke(string Text, Key Key = Key.None, bool Shift = false, bool Control = false);
