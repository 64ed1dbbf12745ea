/*
 * Asks the bound view at the first frame to show the reward, and keeps the director at the clip's
 * start until the view calls back.
 */
namespace Skarn.Client;

/// <summary>Holds the timeline until the player has seen what he has got.</summary>
public sealed class BattleResultShowRewardAsset : TimelineClip
{
    protected override ClipBehaviour CreateBehaviour(Director director) => new BattleResultShowRewardBehaviour(Start);

    sealed class BattleResultShowRewardBehaviour(double start) : ClipBehaviour
    {
        bool m_HasBegun, m_Waiting = true;

        protected override void OnFrame(object? bound, PlayingClip clip)
        {
            if (bound is not IBattleResultView view) return;
            if (!m_HasBegun)
            {
                m_HasBegun = true;
                view.ShowReward(() => m_Waiting = false);
            }
            // With a start of 2.0, a frame at 2.03 is set back to 2.0 until the callback has come.
            // If ShowReward calls back at once, the time is not touched.
            if (m_Waiting && Director.Time > start) Director.Time = start;
        }
    }
}
