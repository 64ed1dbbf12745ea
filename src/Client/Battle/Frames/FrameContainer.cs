using System.Buffers.Binary;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>All frames of one battle by their numbers. The network adds them while the engine reads.</summary>
public sealed class FrameContainer : ISimFrameContainer
{
    const int MaxBytes = 0x4000000;
    const int Missing = -1;

    /// <summary>Each frame takes four bytes at least: no battle that fits has numbers beyond.</summary>
    public const int MaxFrames = MaxBytes / sizeof(int);

    readonly Lock mLock = new();
    readonly List<int> mFrameOffsets = [];
    BinaryQueue mFrameData = NewData();

    static BinaryQueue NewData() => new() { maxCapacity = MaxBytes };

    public int FrameCount
    {
        get
        {
            lock (mLock) return mFrameOffsets.Count;
        }
    }

    /// <summary>Copies the frame's bytes; a frame that comes again takes the place of the first. False when it is refused.</summary>
    public bool AddFrame(int frame, byte[] data, int start, int length)
    {
        if (frame is < 0 or >= MaxFrames) return false;
        lock (mLock)
        {
            var position = mFrameData.size;
            if (!mFrameData.push(data, start, length)) return false;
            while (mFrameOffsets.Count <= frame) mFrameOffsets.Add(Missing);
            mFrameOffsets[frame] = position;
            return true;
        }
    }

    /// <summary>The frame's bytes in place. They stay as they are, whatever happens to the store.</summary>
    public byte[]? GetFrame(int frame, out int start, out int length)
    {
        start = length = 0;
        lock (mLock)
        {
            if (frame >= mFrameOffsets.Count || mFrameOffsets[frame] is var position && position == Missing) return null;
            if (position >= mFrameData.size) throw new InvalidOperationException($"get frame failed, frame:{frame} pos:{position}");
            start = position + sizeof(int);
            length = BinaryPrimitives.ReadInt32LittleEndian(mFrameData.data.AsSpan(position));
            return mFrameData.data;
        }
    }

    public void Clear()
    {
        lock (mLock)
        {
            // A new one: the engine may still read a frame in the old.
            mFrameData = NewData();
            mFrameOffsets.Clear();
        }
    }
}
