/*
 * Turns requests to play or stop a timeline into messages to the IPlayablePlayHandler of a node.
 * The overloads that take a number look the node up in VisualManager and pass it on to the
 * overloads that take a node. Those drop the request when there is no node, no timeline or an
 * empty name. Timelines played this way start at time 0.
 */
namespace Skarn.Client;

/// <summary>Lets models play timelines: by their root or by their number in the view.</summary>
public static class PlayablePlayMessage
{
    public static void Play(Node? target, string playable)
    {
        if (target && playable != "") target.Send<IPlayablePlayHandler>(handler => handler.Play(playable, 0));
    }

    public static void Stop(Node? target, string playable)
    {
        if (target && playable != "") target.Send<IPlayablePlayHandler>(handler => handler.Stop(playable));
    }

    public static void Play(Node? target, TimelineAsset? playable)
    {
        if (target && playable != null) target.Send<IPlayablePlayHandler>(handler => handler.Play(playable, 0));
    }

    public static void Stop(Node? target, TimelineAsset? playable)
    {
        if (target && playable != null) target.Send<IPlayablePlayHandler>(handler => handler.Stop(playable));
    }

    public static void Play(int id, string playable) => Play(VisualManager.GetGameObject(id), playable);
    public static void Stop(int id, string playable) => Stop(VisualManager.GetGameObject(id), playable);
    public static void Play(int id, TimelineAsset? playable) => Play(VisualManager.GetGameObject(id), playable);
    public static void Stop(int id, TimelineAsset? playable) => Stop(VisualManager.GetGameObject(id), playable);
}
