namespace Skarn.ContentBuilder;

/// <summary>Start and length in beats.</summary>
readonly record struct Note(Instrument Instrument, float Start, float Length, int Pitch, float Volume);
