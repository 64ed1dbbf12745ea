namespace Skarn.BattleRunner;

/// <summary>
/// Writes a line for all that a frame changed: "412 0-5 hp:120". Two runs of one battle write the same lines,
/// so where they differ stand the frame, the object and what of it went another way.
/// </summary>
sealed class StateLog(Action<string> write)
{
    readonly Dictionary<ObjectID, string> _states = [];

    /// <summary>Looks at the battle while the engine rests after that frame.</summary>
    public void Add(int frame)
    {
        var engine = ISimEngine.Instance!;
        var objects = engine.GetObjects();
        foreach (var gone in _states.Keys.Except(objects).ToList())
        {
            write($"{frame} {gone} destroyed");
            _states.Remove(gone);
        }
        foreach (var objId in objects)
        {
            var id = objId.ToString();
            var state = engine.QueryInfo(SimEngineInfoType.currentFrameObjInfo, id) + engine.QueryInfo(SimEngineInfoType.currentFrameObjHeartbeat, id);
            WriteChanges($"{frame} {id} ", _states.GetValueOrDefault(objId, ""), state);
            _states[objId] = state;
        }
    }

    void WriteChanges(string prefix, string before, string now)
    {
        if (before == now) return;
        var old = before.AsSpan().EnumerateLines();
        var record = "";
        foreach (var line in now.AsSpan().EnumerateLines())
        {
            if (line.StartsWith("\tname:")) record = $"{line[6..]} ";
            if (!old.MoveNext() || !line.SequenceEqual(old.Current)) write($"{prefix}{(line.StartsWith("\t\t") ? record : "")}{line.Trim()}");
        }
        if (old.MoveNext()) write(prefix + "lost rows or timers");
    }
}
