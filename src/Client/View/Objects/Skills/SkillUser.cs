using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>
/// Plays the timelines of the model's skills, each on a director of its own. While it is switched off it begins and ends none: what
/// plays goes on.
/// </summary>
public sealed class SkillUser : Component, IUseSkillHandler, ICheckSkillState
{
    public SkillItem[] skills = [];

    PlayablePlayComponent m_playablePlay = null!;

    [Authored]
    public sealed class SkillItem
    {
        /// <summary>The skill's name.</summary>
        public string key = "";

        /// <summary>Holds the skill's timeline.</summary>
        public Director? director;

        /// <summary>It plays on to its end when the skill is broken off.</summary>
        public bool autoStop;
    }

    [JsonIgnore] public int visualID { get; set; }

    public Director[] playingDirectors => [.. skills.Select(static skill => skill.director).OfType<Director>().Where(static director => director.IsPlaying)];

    protected override void OnCreated()
    {
        m_playablePlay = Node.GetOrAdd<PlayablePlayComponent>();
        foreach (var skill in skills)
        {
            if (skill.director is not { } director) continue;
            director.Wrap = DirectorWrap.None;
            director.PlayOnActivation = false;
        }
    }

    public SkillItem? GetSkill(string skillKey) => Array.Find(skills, skill => skill.key == skillKey);

    public Director? GetSkillDirector(string skillKey) => GetSkill(skillKey)?.director;

    public void PlaySkillPlable(string skillKey, float startTime)
    {
        if (!Enabled || GetSkillDirector(skillKey) is not { Timeline: { } timeline, IsPlaying: false } director) return;
        foreach (var track in timeline.Tracks) m_playablePlay.BindPlayable(director, track);
        director.InitialTime = startTime;
        director.Play();
    }

    public void StopSkillPlable(string skillKey, bool forceStop)
    {
        if (Enabled && GetSkill(skillKey) is { } skill && (forceStop || !skill.autoStop)) skill.director?.Stop();
    }

    public void StopAll()
    {
        foreach (var skill in skills) StopSkillPlable(skill.key, forceStop: true);
    }

    public bool CheckIfSkillWait(string skillKey) => PlayerSkillManager.current?.CheckIfSkillWait(visualID, skillKey) == true;
}
