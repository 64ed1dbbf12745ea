using System.Numerics;
using Skarn.Foundation;
using Skarn.Sim;

namespace Skarn.Scenarios;

/// <summary>Where a player's own hero was in each picture, on his screen and in the battle.</summary>
sealed class Track
{
    /// <summary>What is farther apart, a player notices.</summary>
    const int Near = 60;

    // In pictures. The screen is ahead of the battle, which must hear of each step and tell it, perhaps twice.
    const int Ahead = 30;
    const int Behind = 6;
    const int HalfSecond = 25;

    static readonly (string What, Func<ObjectID, bool> Happens)[] Happenings =
    [
        ("blinks", static player => CountSkills(player) > 0),
        ("dashes", static player => BufferManage.Instance.ExistsBuffer(player, "CrumbRunning")),
        ("leaps", static player => BufferManage.Instance.ExistsBuffer(player, "MochiHopping")),
        ("is pushed", static player => BufferManage.Instance.ExistsBuffer(player, "Pushed")),
        ("is pulled", static player => BufferManage.Instance.ExistsBuffer(player, "Pulled")),
        ("is slowed", static player => BufferManage.Instance.ExistsBuffer(player, "Sticky")),
        ("is stunned", static player => (int)Engine.QueryAttr(player, Attr.stun) > 0),
    ];

    readonly List<Picture> _pictures = [];

    readonly record struct Picture(Vector2 Shown, Vector2 Real, int Frame, int Skills);

    static ISimEngine Engine => ISimEngine.Instance!;

    public HashSet<string> Happened { get; } = [];

    public void Add(Vector3 shown, ObjectID player)
    {
        var real = Engine.GetPosition(player);
        _pictures.Add(new(new(shown.X, shown.Z), new(real.x, real.z), Engine.frame, CountSkills(player)));
        Happened.UnionWith(Happenings.Where(happening => happening.Happens(player)).Select(static happening => happening.What));
    }

    /// <summary>Those that must rest.</summary>
    static int CountSkills(ObjectID player) => Engine.GetRecordRows(player, Rec.cooldownRec);

    public string Faults => string.Join(", ", FindJumps().Concat(FindGaps()));

    IEnumerable<string> FindJumps()
    {
        for (var i = 2; i < _pictures.Count; i++)
        {
            var (before, now) = (_pictures[i - 1], _pictures[i]);
            // His own skill takes him there.
            if (now.Skills > _pictures[i - 2].Skills) continue;
            var (shown, real) = (Vector2.Distance(before.Shown, now.Shown), Vector2.Distance(before.Real, now.Real));
            // A dash goes so far in each frame, and several may come at once.
            var way = Near * (1 + now.Frame - before.Frame);
            if (shown > way) yield return $"thrown by {shown:0} in picture {i}";
            if (real > way && !CatchesUp(i)) yield return $"put back by {real:0} in picture {i}";
        }
    }

    /// <summary>After a lost datagram the battle takes him on to where he has walked on his screen, but never back.</summary>
    bool CatchesUp(int picture)
    {
        var (before, now) = (_pictures[picture - 1], _pictures[picture]);
        var way = before.Real - _pictures[Math.Max(0, picture - HalfSecond)].Real;
        return Vector2.Distance(now.Real, now.Shown) <= Near && Vector2.Dot(now.Real - before.Real, way) >= 0;
    }

    IEnumerable<string> FindGaps()
    {
        for (int i = 0, since = 0; i <= _pictures.Count; i++)
        {
            if (i < _pictures.Count && Gap(i) > Near) continue;
            if (i - since > HalfSecond) yield return $"off by {Gap(i - 1):0} in the end of {i - since} pictures";
            since = i + 1;
        }
    }

    /// <summary>From where the battle had him lately, or has him soon.</summary>
    float Gap(int picture) => _pictures.Skip(picture - Behind).Take(Behind + Ahead).Min(other => Vector2.Distance(other.Real, _pictures[picture].Shown));
}
