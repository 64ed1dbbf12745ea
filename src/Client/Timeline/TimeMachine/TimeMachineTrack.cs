/*
 * Sets or holds the time of the Director that plays the track. The mixer notes where each marker
 * clip starts when it is built; on each frame it walks the playing clips in order, and the first
 * jump or pause whose condition is met sets Director.Time and ends the walk.
 */
namespace Skarn.Client;

/// <summary>Moves the time of its own timeline: back to a mark, to a moment, or nowhere.</summary>
public sealed class TimeMachineTrack : TimelineTrack
{
    protected override TrackMixer CreateMixer(Director director) => new TimeMachineMixerBehaviour(this);

    sealed class TimeMachineMixerBehaviour : TrackMixer
    {
        readonly Dictionary<string, double> markerClips = [];

        /// <summary>Where the time is held.</summary>
        double? pauseTime;

        public TimeMachineMixerBehaviour(TimeMachineTrack track)
        {
            // When two markers share a label, TryAdd keeps the first.
            foreach (var clip in track.Clips)
                if (clip is TimeMachineClip { action: TimeMachineClip.TimeMachineAction.Marker } marker) markerClips.TryAdd(marker.markerLabel, marker.Start);
        }

        protected override void OnFrame(object? bound, ReadOnlySpan<PlayingClip> clips)
        {
            foreach (var playing in clips)
            {
                if (playing.Weight <= 0 || playing.Clip is not TimeMachineClip clip) continue;
                var isMet = clip.condition == TimeMachineClip.Condition.Always;
                switch (clip.action)
                {
                    case TimeMachineClip.TimeMachineAction.JumpToTime when isMet:
                        Director.Time = clip.timeToJumpTo;
                        return;
                    case TimeMachineClip.TimeMachineAction.JumpToMarker when isMet:
                        // A label without a marker gives 0, so the time goes back to the start.
                        Director.Time = markerClips.GetValueOrDefault(clip.markerToJumpTo);
                        return;
                    case TimeMachineClip.TimeMachineAction.Pause when isMet:
                        // The first paused frame stores the time, say 4.2; later frames write 4.2
                        // back, whatever the director has reached since.
                        Director.Time = pauseTime ??= Director.Time;
                        return;
                    case TimeMachineClip.TimeMachineAction.Pause:
                        // Forgets the held time, so that the next pause takes a new one.
                        pauseTime = null;
                        break;
                }
            }
        }
    }
}
