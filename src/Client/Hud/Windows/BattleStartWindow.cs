namespace Skarn.Client;

/// <summary>The word with which a battle begins.</summary>
public sealed class BattleStartWindow : TimelineWindow;
