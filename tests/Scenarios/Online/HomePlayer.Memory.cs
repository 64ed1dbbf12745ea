using System.Runtime.CompilerServices;
using Skarn.Platform;

namespace Skarn.Scenarios;

// What of a battle's map the program still keeps when the player is elsewhere.
public sealed partial class HomePlayer
{
    readonly List<(string Name, WeakReference Object)> _map = [];

    /// <summary>False before its ground is painted: until then the painter needs all that lies there.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public bool NoteMap()
    {
        if (GameLoop.Current.Find<GroundRenderer>() is not { Picture: { } picture } ground) return false;
        var top = ground.Node;
        while (top.Parent != null) top = top.Parent;
        _map.Add((picture.Name, new(picture)));
        _map.AddRange(from node in Below(top) from part in node.Components select ($"{part.GetType().Name} of {node}", new WeakReference(part)));
        return true;
    }

    /// <summary>Empty when it is gone.</summary>
    public string TakeMapRest()
    {
        GC.Collect();
        var rest = string.Join('\n', _map.Where(static part => part.Object.IsAlive).Select(static part => part.Name));
        _map.Clear();
        return rest;
    }
}
