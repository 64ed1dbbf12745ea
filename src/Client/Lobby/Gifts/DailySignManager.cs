using Skarn.Net;

namespace Skarn.Client;

/// <summary>The surprise that waits for the player every day.</summary>
public static class DailySignManager
{
    public static void ShowWindow() => WindowDatabase.ShowWindow<DailySignWindow>();

    public static bool CanDailySign() => NetManager.Instance.netMainPlayer is { } player && !(bool)player.QueryAttr(PlayerAttr.isDayAward);
}
