using System.Diagnostics;

namespace Skarn.Net;

/// <summary>Runs all connections of the client on one background thread, which lives as long as there are any.</summary>
public sealed class NetManage
{
    const int SlowCycle = 21;

    public static readonly NetManage Instance = new();

    readonly Lock mLock = new();
    readonly AutoResetEvent mWake = new(false);
    readonly List<INet> mNetRunList = [];
    readonly List<INet> mNetWaitLeaveList = [];
    List<INet> mNetWaitAddList = [];
    Thread? mThread;

    public void Add(INet net)
    {
        net.Wake = mWake;
        lock (mLock)
        {
            mNetWaitAddList.Add(net);
            if (mThread != null) return;
            mThread = new(Run) { IsBackground = true, Name = "Net" };
            mThread.Start();
        }
    }

    void Run()
    {
        while (true)
        {
            var start = Stopwatch.GetTimestamp();
            StartWaiting();
            EndLeaving();
            if (mNetRunList.Count == 0 && Stops()) return;
            foreach (var net in mNetRunList)
            {
                if (!Try(net, net => net.ThreadUpdate(), true)) mNetWaitLeaveList.Add(net);
            }
            var cost = (long)Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            if (cost >= SlowCycle) Logger.Warning("Net Thread cost:" + cost);
            FineSleep.OneMillisecond(mWake);
        }
    }

    void StartWaiting()
    {
        List<INet> starting;
        lock (mLock)
        {
            if (mNetWaitAddList.Count == 0) return;
            starting = mNetWaitAddList;
            mNetWaitAddList = [];
        }
        // Not under the lock: who adds the next connection must not wait for these.
        foreach (var net in starting)
        {
            if (!mNetRunList.Contains(net) && Try(net, net => net.ThreadStart(), false)) mNetRunList.Add(net);
        }
    }

    void EndLeaving()
    {
        foreach (var net in mNetWaitLeaveList)
        {
            mNetRunList.Remove(net);
            Try(net, net =>
            {
                net.ThreadEnd();
                return true;
            }, false);
        }
        mNetWaitLeaveList.Clear();
    }

    /// <summary>Under the lock of <see cref="Add"/>, so that a connection added now is started by this thread or by the next.</summary>
    bool Stops()
    {
        lock (mLock)
        {
            if (mNetWaitAddList.Count > 0) return false;
            mThread = null;
            return true;
        }
    }

    /// <summary>One failing connection must not keep the others waiting.</summary>
    static bool Try(INet net, Func<INet, bool> step, bool failed)
    {
        try
        {
            return step(net);
        }
        catch (Exception e)
        {
            Logger.Exception(e);
            return failed;
        }
    }
}
