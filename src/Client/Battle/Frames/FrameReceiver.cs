using System.Buffers.Binary;
using Skarn.Net;

namespace Skarn.Client;

/// <summary>Stores the frames that the server sends, on the network thread, and asks again for those that are missing: one range at a time.</summary>
public sealed class FrameReceiver : IFrameReceiver
{
    /// <summary>The kind of the message and the number of its first frame.</summary>
    const int HeaderLength = 5;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(5);

    readonly NetClient mNet;
    readonly FrameContainer mFrameContainer;
    readonly TimeProvider mClock;

    /// <summary>Oldest first; also the lock of its contents. Only the first is with the server.</summary>
    readonly List<RequestFrameItem> mRequestFrameItems = [];
    volatile bool mStopped = true;

    /// <summary>Both frames included; the time is when the range was last asked for or changed.</summary>
    readonly record struct RequestFrameItem(int beginFrame, int endFrame, long time)
    {
        public bool Contains(int frame) => beginFrame <= frame && frame <= endFrame;
    }

    /// <param name="net">Hands its battle frames to this receiver from now on.</param>
    /// <param name="container">Where they go.</param>
    /// <param name="clock">Measures time; the system's clock if none is given.</param>
    public FrameReceiver(NetClient net, FrameContainer container, TimeProvider? clock = null)
    {
        mNet = net;
        mFrameContainer = container;
        mClock = clock ?? TimeProvider.System;
        net.frameReceiver = this;
    }

    public void Start() => mStopped = false;

    public void Stop()
    {
        mStopped = true;
        lock (mRequestFrameItems) mRequestFrameItems.Clear();
    }

    /// <summary>False when the message, or the rest of it, was dropped.</summary>
    public override bool Input(byte[] data, int start, int length)
    {
        if (mStopped) return true;
        var message = data.AsSpan(start, length);
        var first = length < HeaderLength ? -1 : BinaryPrimitives.ReadInt32LittleEndian(message[1..]);
        // Checked even without frames: the gap before them would be asked for.
        if (first is < 0 or >= FrameContainer.MaxFrames) return Refuse(first);

        var before = mFrameContainer.FrameCount;
        var number = first;
        for (var position = HeaderLength; position < length; number++)
        {
            var content = position + sizeof(int);
            if (content > length) return Refuse(number);
            var size = BinaryPrimitives.ReadInt32LittleEndian(message[position..]);
            // Behind the message the buffer goes on with other bytes.
            if (size > length - content || !mFrameContainer.AddFrame(number, data, start + content, size)) return Refuse(number);
            position = content + size;
        }

        if (before < first) RequestFrame(before, first - 1);
        else if (first < before) RefreshRequestFrame(first, number - 1);
        UpdateRequestFrameQueue();
        return true;
    }

    static bool Refuse(int frame)
    {
        Logger.Error($"add frame failed, {frame}");
        return false;
    }

    /// <summary>Leaves out what is asked for already, but for the frame at the border.</summary>
    void RequestFrame(int beginFrame, int endFrame)
    {
        lock (mRequestFrameItems)
        {
            foreach (var item in mRequestFrameItems)
            {
                if (item.Contains(endFrame)) endFrame = item.beginFrame;
                if (item.Contains(beginFrame)) beginFrame = item.endFrame;
                if (endFrame < beginFrame) return;
            }
            mRequestFrameItems.Add(new(beginFrame, endFrame, mClock.GetTimestamp()));
            if (mRequestFrameItems.Count == 1) RequestNextFrame();
        }
    }

    /// <summary>Frames came that may be the answer: what is still missing is asked for at once.</summary>
    void RefreshRequestFrame(int beginFrame, int endFrame)
    {
        lock (mRequestFrameItems)
        {
            if (mRequestFrameItems.Count == 0 || mRequestFrameItems[0] is var head && head.beginFrame != beginFrame) return;
            if (endFrame < head.endFrame) mRequestFrameItems[0] = head with { beginFrame = endFrame + 1 };
            else mRequestFrameItems.RemoveAt(0);
            RequestNextFrame();
        }
    }

    void UpdateRequestFrameQueue()
    {
        lock (mRequestFrameItems)
        {
            if (mRequestFrameItems.Count > 0 && mClock.GetElapsedTime(mRequestFrameItems[0].time) > Patience) RequestNextFrame();
        }
    }

    void RequestNextFrame()
    {
        lock (mRequestFrameItems)
        {
            if (mRequestFrameItems.Count == 0) return;
            var head = mRequestFrameItems[0];
            mNet.Sender.requestFrame(head.beginFrame, head.endFrame);
            mRequestFrameItems[0] = head with { time = mClock.GetTimestamp() };
        }
    }
}
