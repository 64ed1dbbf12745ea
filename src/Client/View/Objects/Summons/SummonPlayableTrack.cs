namespace Skarn.Client;

/// <summary>
/// Lets a summoned thing wait in rounds inside its <see cref="SummonUpdateClip"/>, play the <see cref="SummonCommandClip"/> of each
/// command, and end with its <see cref="SummonDestroyClip"/>.
/// </summary>
public sealed class SummonPlayableTrack : TimelineTrack
{
    /// <summary>Seconds at the end of each clip that are left out, so that nothing behind it is seen.</summary>
    public double outTime = 0.5;

    public override Type OutputType => typeof(SummonBehaviour);

    protected override TrackMixer CreateMixer(Director director) => new SummonPlayableMixerBehaviour(this);

    sealed class SummonPlayableMixerBehaviour : TrackMixer
    {
        readonly record struct ClipData(double startTime, double overTime);

        readonly ClipData? updateClip, destroyClip;
        readonly Dictionary<string, ClipData> commandClips = [];
        SummonBehaviour.State m_state;

        /// <summary>The command that it carries out.</summary>
        ClipData? m_curCommand;

        public SummonPlayableMixerBehaviour(SummonPlayableTrack track)
        {
            foreach (var clip in track.Clips)
            {
                var data = new ClipData(clip.Start, clip.End - track.outTime);
                if (clip is SummonUpdateClip) updateClip = data;
                else if (clip is SummonDestroyClip) destroyClip = data;
                else if (clip is SummonCommandClip { key: not "" } command) commandClips[command.key] = data;
            }
        }

        protected override void OnFrame(object? bound, ReadOnlySpan<PlayingClip> clips)
        {
            if (bound is not SummonBehaviour summon) return;
            if (summon.state != m_state)
            {
                m_state = summon.state;
                GoTo(destroyClip);
            }
            else if (m_state == SummonBehaviour.State.Destroy)
            {
                if (IsOver(destroyClip)) Director.Stop();
            }
            else if (m_curCommand != null)
            {
                if (!IsOver(m_curCommand)) return;
                m_curCommand = null;
                GoTo(updateClip);
            }
            else
            {
                if (IsOver(updateClip)) GoTo(updateClip);
                if (!summon.hasCommandToExecute || !commandClips.TryGetValue(summon.PopCommand(), out var command)) return;
                m_curCommand = command;
                GoTo(command);
            }
        }

        bool IsOver(ClipData? clip) => Director.Time >= clip?.overTime;

        void GoTo(ClipData? clip)
        {
            if (clip is { } known) Director.Time = known.startTime;
        }
    }
}

public sealed class SummonUpdateClip : TimelineClip;

public sealed class SummonDestroyClip : TimelineClip;

public sealed class SummonCommandClip : TimelineClip
{
    /// <summary>The command's name.</summary>
    public string key = "";
}
