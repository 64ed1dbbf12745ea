using System.Text;

namespace Skarn.Server;

/// <summary>
/// The last battles, to be played again, and the digests that clients have made of them. Battles are kept on the lobby's thread, all else can be
/// asked on any.
/// </summary>
sealed class BattleArchive
{
    const string Battle = ".battle", Digests = ".digests";

    readonly FileStore _files;
    readonly int _most;
    readonly Lock _comparing = new();

    /// <summary>The oldest first.</summary>
    readonly Queue<string> _uids;

    public BattleArchive(FileStore files, int most)
    {
        (_files, _most) = (files, most);
        _uids = new(files.List(Battle));
        ForgetOldest();
    }

    /// <summary>Neither the battle nor its frames may change any more.</summary>
    public void Keep(BattleData battle, byte[][] frames, string result)
    {
        // Made once, by whoever needs it first: players may ask for it while it is being written.
        var file = new Lazy<byte[]>(() =>
        {
            battle.SetFrames(frames, result);
            return battle.Save();
        });
        _files.Write(battle.uid + Battle, () => file.Value);
        _uids.Enqueue(battle.uid);
        ForgetOldest();
    }

    void ForgetOldest()
    {
        while (_uids.Count > _most)
        {
            var uid = _uids.Dequeue();
            _files.Delete(uid + Battle);
            _files.Delete(uid + Digests);
        }
    }

    /// <summary>The stored battle; none when there is no such one, or no more. The uid may be any text.</summary>
    public byte[]? Read(string uid) => Guid.TryParseExact(uid, "N", out _) ? _files.Read(uid + Battle) : null;

    /// <summary>
    /// The first digests of a battle count: says in which frame others differ from them, or -1. Who has played on for longer adds the rest.
    /// Each line must be the number of a frame and its digest, from frame 0 on.
    /// </summary>
    public int Compare(string uid, string[] digests)
    {
        lock (_comparing)
        {
            var known = _files.Read(uid + Digests) is { } file ? Encoding.ASCII.GetString(file).Split('\n') : [];
            for (var frame = 0; frame < Math.Min(known.Length, digests.Length); frame++)
                if (known[frame] != digests[frame]) return frame;
            if (digests.Length > known.Length) _files.Write(uid + Digests, () => Encoding.ASCII.GetBytes(string.Join('\n', digests)));
            return -1;
        }
    }
}
