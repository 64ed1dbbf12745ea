namespace Skarn.Client;

// Stand-ins until the branches that own these classes are merged. Delete this file then.

public static class AudioMixerManager { public static Steps LoadDatabase() { yield break; } }
public static class IllegalWordDetection { public static bool IllegalWordsExistJudgement(string? text) => false; }

public sealed class UIAudioOnClick : Component
{
    public string key = "";
}
