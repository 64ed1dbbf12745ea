using System.Numerics;

namespace Skarn.Client;

/// <summary>
/// The steps of a guide. Steps that wait hold the time at their start and let it go on from their end; what lies over them on
/// other tracks, such as the mask or the way to skip, plays on meanwhile.
/// </summary>
public sealed class TrainPlayableTrack : TimelineTrack;

/// <summary>After a while the player can skip the guide.</summary>
public sealed class TrainPlayControlClip : TimelineClip
{
    public bool canAutoSkip = true;
    public float skipMaxWaitTime = 5;
    /// <summary>When the guide of this key has ended, the next one may begin at once.</summary>
    public string autoStartTrainOnStop = "";

    protected override ClipBehaviour CreateBehaviour(Director director) => new TrainPlayControlBehaviour(this);

    sealed class TrainPlayControlBehaviour(TrainPlayControlClip clip) : ClipBehaviour
    {
        float m_Time;

        protected override void OnClipStarted()
        {
            m_Time = 0;
            if (clip.autoStartTrainOnStop != "") TrainManager.current?.SetTryStartTrainOnStop(clip.autoStartTrainOnStop);
        }

        protected override void OnFrame(object? bound, PlayingClip playing)
        {
            if (!clip.canAutoSkip) return;
            m_Time += Time.Delta;
            // A battle takes the window away, but the guide waits for the player to come back.
            if (m_Time >= clip.skipMaxWaitTime && WindowDatabase.gameState == GameState.Lobby && !TrainSkipWindow.IsShown)
                TrainSkipWindow.ShowSkip(static () => TrainManager.current?.SkipRun(), restsWithMask: true);
        }

        protected override void OnGraphStopped() => TrainSkipWindow.CloseSkip();
    }
}

/// <summary>The player has learned it. The guide goes on to its end.</summary>
public sealed class TrainPlayCompleteClip : TimelineClip
{
    /// <summary>The guide's own key.</summary>
    public string key = "";

    protected override ClipBehaviour? CreateBehaviour(Director director) => key == "" ? null : new TrainPlayCompleteBehaviour(key);

    sealed class TrainPlayCompleteBehaviour(string key) : ClipBehaviour
    {
        protected override void OnClipStarted()
        {
            if (TrainManager.current) TrainManager.CompleteTrain(key);
        }
    }
}

/// <summary>Darkens everything but one piece of UI, for as long as the clip plays. The guide waits until that piece is there.</summary>
public sealed class TrainPlayShowMaskClip : TimelineClip
{
    /// <summary>Of the piece's <see cref="UIComponent"/>.</summary>
    public string key = "";
    /// <summary>By how much the hole is larger than the piece on each side.</summary>
    public Vector2 padding;
    public string tip = "A";
    /// <summary>Where the tip stands, from the middle of the hole.</summary>
    public Vector2 offset;

    protected override ClipBehaviour? CreateBehaviour(Director director) => key == "" ? null : new TrainPlayShowMaskBehaviour(this);

    sealed class TrainPlayShowMaskBehaviour(TrainPlayShowMaskClip clip) : ClipBehaviour
    {
        bool m_Waiting, m_hasShow;

        protected override void OnClipStarted() => m_Waiting = true;

        protected override void OnFrame(object? bound, PlayingClip playing)
        {
            if (m_Waiting)
            {
                if (Director.Time >= clip.Start) Director.Time = clip.Start;
                if (!TrainMaskWindow.CanShow(clip.key)) return;
                m_Waiting = false;
            }
            else if (TrainMaskWindow.IsShown || !TrainMaskWindow.CanShow(clip.key))
            {
                return;
            }
            // Also again: a battle has taken the window away, and the player has come back.
            m_hasShow = true;
            TrainMaskWindow.ShowMask(clip.key, clip.tip, clip.padding, clip.offset);
        }

        protected override void OnClipStopped()
        {
            if (m_hasShow) TrainMaskWindow.CloseMask();
            m_hasShow = false;
        }
    }
}
