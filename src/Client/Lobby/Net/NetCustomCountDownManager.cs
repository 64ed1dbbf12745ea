namespace Skarn.Client;

/// <summary>Keeps requests that the player can repeat from following each other too fast. Each has a key; the two kinds know nothing of each other.</summary>
public static class NetCustomCountDownManager
{
    // Game time, as the device's clock may be set back.
    static readonly Dictionary<string, double> m_SecondsCountDownDic = [];
    static readonly Dictionary<string, double> m_HalfSecondsCountDownDic = [];

    static NetCustomCountDownManager() => Application.Ended += Clear;

    /// <summary>True when the request may go out. A second must have passed since the last one; else the player is told.</summary>
    public static bool SecondsCountDown(string key)
    {
        if (HasPassed(m_SecondsCountDownDic, key, 1)) return true;
        PopInfoWindow.ShowInfo(TextManager.GetText("customInfoCountDown"));
        return false;
    }

    /// <summary>The same for a fifth of a second, and nobody is told.</summary>
    public static bool HalfSecondsCountDown(string key) => HasPassed(m_HalfSecondsCountDownDic, key, 0.2);

    static bool HasPassed(Dictionary<string, double> accepted, string key, double seconds)
    {
        if (accepted.TryGetValue(key, out var last) && Time.Now - last <= seconds) return false;
        accepted[key] = Time.Now;
        return true;
    }

    public static void Clear()
    {
        m_SecondsCountDownDic.Clear();
        m_HalfSecondsCountDownDic.Clear();
    }
}
