using Skarn.Sim;

namespace Skarn.Client;

/// <summary>
/// The running battle as the main thread sees it. The engine's thread queues messages; <see cref="Update"/>, once a fixed step,
/// applies them to the client objects and raises events. One mirror serves one battle.
/// </summary>
public sealed partial class SimClient : ISimClient
{
    static SimClient? sInstance;

    /// <summary>The tick is the battle's time when the message was sent.</summary>
    readonly record struct SimMessage(SimMessageType messageType, byte[]? data, int tick);

    readonly Lock mQueueLock = new();
    Queue<SimMessage> mFrontQueue = new();
    Queue<SimMessage> mBackQueue = new();
    readonly LoadArchive mMessageReader = new();
    SimClientState mSimClientState;
    ClientObject? mMainPlayer;
    ClientObject? mScene;
    ILogger mLogger = null!;
    int mCurVisualID;

    SimClient()
    {
        clientObjFactory = new(this);
        mEventContainer = new(this);
    }

    public static SimClient? Instance => sInstance;

    /// <summary>Makes the mirror unless there is one.</summary>
    public static void Create() => sInstance ??= new();

    /// <summary>Forgets the mirror without shutting it.</summary>
    public static void Release() => sInstance = null;

    public ILogger logger { get => mLogger; set => mLogger = value; }
    public SimClientState simClientState => mSimClientState;
    public SimClientObjectFactory clientObjFactory { get; }

    /// <summary>The local player. None until the engine has told of it, and in replays.</summary>
    public ClientObject? mainPlayer => mMainPlayer;
    public ClientObject? scene => mScene;

    /// <summary>
    /// The battle's time in the message that is being applied. The engine's own clock may be far ahead: after a catch-up,
    /// what flies would appear where it was seconds ago.
    /// </summary>
    internal int messageTick { get; private set; }

    bool isRunning => mSimClientState == SimClientState.running;

    /// <summary>A number for the view that no object of this battle had before.</summary>
    public int GenVisualID() => mCurVisualID++;

    public bool Init()
    {
        mSimClientState = SimClientState.none;
        mCurVisualID = 0;
        mMainPlayer = mScene = null;
        return true;
    }

    public bool Shut()
    {
        Init();
        lock (mQueueLock) mFrontQueue.Clear();
        mBackQueue.Clear();
        clientObjFactory.Clear();
        return true;
    }

    public bool Input(SimMessageType messageType, byte[]? data, int start, int length)
    {
        var tick = ISimEngine.Instance?.tick ?? 0;
        lock (mQueueLock) mFrontQueue.Enqueue(new(messageType, length > 0 ? data?.AsSpan(start, length).ToArray() : null, tick));
        return true;
    }

    public void Update()
    {
        lock (mQueueLock)
        {
            if (mFrontQueue.Count == 0) return;
        }
        // What a failure left behind comes before newer messages.
        ApplyMessages();
        lock (mQueueLock) (mFrontQueue, mBackQueue) = (mBackQueue, mFrontQueue);
        ApplyMessages();
    }

    void ApplyMessages()
    {
        // A handler may shut the mirror, which empties the queue.
        while (mBackQueue.TryDequeue(out var message))
        {
            messageTick = message.tick;
            mMessageReader.SetData(message.data ?? [], 0, message.data?.Length ?? 0);
            Apply(message.messageType);
        }
    }
}
