namespace Skarn.Client;

/// <summary>While one of its clips plays, the model shows no skills.</summary>
public sealed class SkillUserPlayableTrack : TimelineTrack
{
    public override Type OutputType => typeof(Node);
}

public sealed class SkillUserEnableClip : TimelineClip
{
    protected override ClipBehaviour CreateBehaviour(Director director) => new SkillUserEnableBehaviour();

    sealed class SkillUserEnableBehaviour : ClipBehaviour
    {
        SkillUser? m_skillUser;

        protected override void OnFrame(object? bound, PlayingClip clip)
        {
            m_skillUser ??= (bound as Node)?.Get<SkillUser>();
            m_skillUser?.Enabled = false;
        }

        protected override void OnClipStopped() => m_skillUser?.Enabled = true;
    }
}
