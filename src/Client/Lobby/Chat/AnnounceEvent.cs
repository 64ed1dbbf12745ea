using Skarn.Net;

namespace Skarn.Client;

/// <summary>What the server announces to all, on its way to the bars that show it.</summary>
public static class AnnounceEvent
{
    public delegate void RaiseEvent(NetClient.InfoType type, string text, int count);

    static AnnounceEvent() => Application.Ended += static () => onRaise = null;

    public static event RaiseEvent? onRaise;

    /// <summary>Shown <paramref name="count"/> times.</summary>
    public static void Raise(NetClient.InfoType type, string text, int count) => Listeners.Call(onRaise, listener => listener(type, text, count));
}
