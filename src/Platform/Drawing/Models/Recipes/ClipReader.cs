using Channel = Skarn.Platform.AnimationClip.Channel;

namespace Skarn.Platform;

/// <summary>One clip of a recipe while its channels are read.</summary>
sealed class ClipReader
{
    readonly record struct Entry(RecipeLine Line, string Joint, Channel Channel, (float Time, float Value)[] Keys);

    readonly List<Entry> _entries = [];
    readonly float _length;
    readonly bool _loop;

    public ClipReader(RecipeLine line)
    {
        Name = line.Word(1, "a name");
        _length = line.ToFloat(line.Word(2, "a length in seconds"));
        if (_length <= 0) throw line.Error("a clip needs a length in seconds");
        _loop = line.Has("loop");
    }

    public string Name { get; }
    /// <summary>Indented lines still belong to it.</summary>
    public bool Open { get; set; } = true;

    /// <summary>"legR rx 0:-30 .5:30 1:-30", or "legL = legR .5": the same movement, half a length later.</summary>
    public void ReadChannel(RecipeLine line)
    {
        var joint = line.Words[0];
        if (line.Words is [_, "=", var source, .. var rest])
        {
            var shift = rest is [var text] ? line.ToFloat(text) : 0;
            var copies = _entries.Where(entry => entry.Joint == source).Select(entry => entry with { Line = line, Joint = joint, Keys = Shift(entry.Keys, shift) }).ToList();
            if (copies.Count == 0) throw line.Error($"'{source}' does not move yet");
            _entries.AddRange(copies);
            return;
        }
        _entries.Add(new(line, joint, ToChannel(line), [.. line.Words.Skip(2).Select(key => ToKey(line, key))]));
        if (_entries[^1].Keys.Length == 0) throw line.Error("a channel needs keys: time:value");
    }

    static Channel ToChannel(RecipeLine line)
    {
        var word = line.Word(1, "a channel such as rx");
        int kind = word.Length == 2 ? "rps".IndexOf(word[0]) : -1, axis = word.Length == 2 ? "xyz".IndexOf(word[1]) : -1;
        if (kind < 0 || axis < 0) throw line.Error($"'{word}' is no channel: write r (turn), p (shift) or s (size), then x, y or z");
        return Channel.TurnX + kind * 3 + axis;
    }

    static (float, float) ToKey(RecipeLine line, string key) =>
        key.Split(':') is [var time, var value] ? (line.ToFloat(time), line.ToFloat(value)) : throw line.Error($"'{key}' is no key: write time:value");

    static (float Time, float Value)[] Shift((float Time, float Value)[] keys, float by)
    {
        if (by == 0 || keys.Length < 2) return keys;
        List<(float Time, float Value)> moved = [];
        foreach (var (time, value) in keys)
        {
            var later = (time - by + 1) % 1;
            if (moved.All(key => MathF.Abs(key.Time - later) > 1e-4f)) moved.Add((later, value));
        }
        moved.Sort(static (a, b) => a.Time.CompareTo(b.Time));
        var seam = AnimationClip.Sample(keys, by);
        if (moved[0].Time > 0) moved.Insert(0, (0, seam));
        moved.Add((1, seam));
        return [.. moved];
    }

    /// <summary>
    /// Names the joints that really move: a name without R or L drives both sides, the left one as a mirror image.
    /// A line in the recipe itself must find a joint; shared clips speak of joints that not every figure has.
    /// </summary>
    public AnimationClip Build(IReadOnlyList<Recipe.Joint> joints, string file)
    {
        Dictionary<(string, Channel), AnimationClip.Track> tracks = [];
        foreach (var (line, name, channel, keys) in _entries)
        {
            var found = false;
            foreach (var joint in joints)
            {
                if (joint.Name != name && joint.Name != name + 'R' && joint.Name != name + 'L') continue;
                found = true;
                var flip = joint.Mirrored && channel is (Channel.TurnY or Channel.TurnZ or Channel.ShiftX);
                tracks[(joint.Name, channel)] = new(joint.Name, channel, flip ? [.. keys.Select(key => (key.Time, -key.Value))] : keys);
            }
            if (!found && line.File == file) throw line.Error($"there is no joint '{name}'");
        }
        return new() { Name = Name, Length = _length, Loop = _loop, Tracks = [.. tracks.Values] };
    }
}
