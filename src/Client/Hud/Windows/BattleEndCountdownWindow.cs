namespace Skarn.Client;

/// <summary>Counts the last seconds of a battle.</summary>
public sealed class BattleEndCountdownWindow : TimelineWindow;
