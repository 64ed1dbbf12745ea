namespace Skarn.Client;

/// <summary>Holds the guide's time at the clip's start for as long as something is awaited.</summary>
public abstract class TrainWaitBehaviour(TimelineClip clip) : ClipBehaviour
{
    bool m_Playing;

    protected bool m_Waiting { get; set; }

    protected override void OnClipStarted() => m_Waiting = m_Playing = true;

    /// <summary>Looks whether it has come; others hear of it.</summary>
    protected virtual void Look() { }

    protected override void OnFrame(object? bound, PlayingClip playing)
    {
        if (!m_Playing) return;
        Look();
        if (m_Waiting)
        {
            if (Director.Time >= clip.Start) Director.Time = clip.Start;
            return;
        }
        m_Playing = false;
        Director.Time = clip.End;
    }
}

/// <summary>Waits until a piece of UI is shown that is known to the guide.</summary>
public sealed class TrainPlayWaitTargetClip : TimelineClip
{
    public string key = "";

    protected override ClipBehaviour? CreateBehaviour(Director director) => key == "" ? null : new TrainPlayWaitTargetBehaviour(this);

    sealed class TrainPlayWaitTargetBehaviour(TrainPlayWaitTargetClip clip) : TrainWaitBehaviour(clip)
    {
        protected override void Look() => m_Waiting = MaskImage.IsSearching || TrainManager.current?.HasTarget(clip.key) != true;
    }
}

/// <summary>Waits until an attribute of the player changes, whatever it becomes.</summary>
public sealed class TrainPlayWaitAttrChangeClip : TimelineClip
{
    public string attrName = "";

    protected override ClipBehaviour? CreateBehaviour(Director director) => attrName == "" ? null : new TrainPlayWaitAttrChangeBehaviour(this);

    sealed class TrainPlayWaitAttrChangeBehaviour(TrainPlayWaitAttrChangeClip clip) : TrainWaitBehaviour(clip)
    {
        QxObject? m_Player;

        protected override void OnClipStarted()
        {
            base.OnClipStarted();
            Follow(NetManager.Instance.netMainPlayer);
            m_Waiting = m_Player != null;
        }

        /// <summary>A reconnect brings a new object for the player.</summary>
        protected override void Look()
        {
            if (NetManager.Instance.netMainPlayer is { } player && player != m_Player) Follow(player);
        }

        void Follow(QxObject? player)
        {
            m_Player?.RemoveAttrCallback(clip.attrName, OnAttrChanged);
            m_Player = player;
            m_Player?.AddAttrCallback(clip.attrName, OnAttrChanged);
        }

        void OnAttrChanged(AttrCallbackPara para) => m_Waiting = false;

        protected override void OnClipStopped() => Follow(null);
    }
}

/// <summary>Waits until the player has put a jewel into any plan.</summary>
public sealed class TrainPlayWaitJewelEnchaseClip : TimelineClip
{
    protected override ClipBehaviour CreateBehaviour(Director director) => new TrainPlayWaitJewelEnchaseBehaviour(this);

    sealed class TrainPlayWaitJewelEnchaseBehaviour(TrainPlayWaitJewelEnchaseClip clip) : TrainWaitBehaviour(clip)
    {
        NetJewelInfo? m_Jewels;

        protected override void OnClipStarted()
        {
            base.OnClipStarted();
            m_Jewels = NetJewelInfo.Instance;
            m_Waiting = m_Jewels != null;
            m_Jewels?.OnEnchaseJewele += OnEnchaseJewel;
        }

        void OnEnchaseJewel(int planNo, int pos, string jewelId) => m_Waiting = false;

        protected override void OnClipStopped()
        {
            m_Jewels?.OnEnchaseJewele -= OnEnchaseJewel;
            m_Jewels = null;
        }
    }
}
