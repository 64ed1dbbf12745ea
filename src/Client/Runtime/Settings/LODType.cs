namespace Skarn.Client;

/// <summary>How much a device can do. The best is the smallest: the reverse of <see cref="GameSetting.GameQuality"/>.</summary>
public enum LODType { High, Middle, Low }
