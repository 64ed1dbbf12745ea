using System.Text.Json.Serialization;

namespace Skarn.Client;

public sealed partial class PlayablePlayComponent
{
    Animator? m_anim;
    AnimationList? m_AnimationList;

    /// <summary>Its owner's say about what a track acts on, after this component's.</summary>
    [JsonIgnore] public Action<Director, TimelineTrack>? customBindAction { get; set; }

    /// <summary>The animator of a new model.</summary>
    public void SetAnimator(Animator? anim)
    {
        m_anim = anim;
        if (!anim) return;
        SceneObjectSmb.Initialize(anim, Node);
        m_AnimationList = anim.Get<AnimationList>();
    }

    /// <summary>Says what a track of a timeline acts on: the part of this model that it wants.</summary>
    public void BindPlayable(Director? director, TimelineTrack track)
    {
        if (director == null) return;
        if (track.OutputType == typeof(Animator))
        {
            director.Bind(track, m_anim);
            if (track is AnimationTrack) m_AnimationList?.Retarget(track);
        }
        else if (track.OutputType == typeof(EffectList))
        {
            director.Bind(track, Get<EffectList>());
        }
        else if (track.OutputType == typeof(Node))
        {
            // Else the whole model would come and go with the clips.
            if (track is not ActivationTrack) director.Bind(track, Node);
        }
        else if (track is ControlTrack)
        {
            BindNested(director, track);
        }
        else if (track is EffectClipPlayableTrack effects)
        {
            effects.ReferTo(director, Get<EffectList>());
        }
        else if (track is BulletTrack bullets)
        {
            bullets.ReferTo(director, Node);
        }
        customBindAction?.Invoke(director, track);
    }

    void BindNested(Director director, TimelineTrack track)
    {
        foreach (var clip in track.Clips)
        {
            if (clip is not ControlClip control || director.Resolve<Director>(control.Source) is not { Timeline: { } timeline } nested) continue;
            foreach (var inner in timeline.Tracks) BindPlayable(nested, inner);
        }
    }
}
