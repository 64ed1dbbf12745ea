using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>A skill of the training ground. Its node's name is its id; effects beside it work on whoever uses it, and its timeline shoots.</summary>
public sealed class Skill : Component
{
    List<EffectBase> m_EffectItems = [];
    double m_NextTime;
    int m_ActiveValue;

    /// <summary>Of its owner's attack.</summary>
    public float attackMul = 1;

    /// <summary>Seconds.</summary>
    public float cooldown = 1;

    /// <summary>Whether it can be used from the beginning.</summary>
    public bool active = true;
    public bool isLock;

    /// <summary>Strength that each use takes.</summary>
    public float costSp;
    public Director? director;

    /// <summary>For its button.</summary>
    public Sprite? icon;

    /// <summary>Shows ahead of the hero what he would reach, while he aims.</summary>
    public Template? aimMark;

    public event Action<bool>? onActiveChange;

    public string id => Node.Name;
    [JsonIgnore] public PlayerController? player { get; set; }
    [JsonIgnore] public bool isCooldown { get; set; }

    public bool canUse => GetActive() && !isLock && !isCooldown && (costSp <= 0 || player?.sp >= costSp);
    public float spRatio => costSp <= 0 ? 0 : Math.Clamp((player?.sp ?? 0) / costSp, 0, 1);

    /// <summary>Seconds until it is back.</summary>
    public float countdown => (float)Math.Max(0, m_NextTime - Time.Now);
    public float cooldownRadio => cooldown <= 0 ? 0 : Math.Clamp(countdown / cooldown, 0, 1);

    protected override void OnCreated()
    {
        m_EffectItems = EffectBase.AllOn(Node);
        m_ActiveValue = active ? 1 : 0;
    }

    protected override void OnFrame()
    {
        if (isCooldown && Time.Now > m_NextTime) isCooldown = false;
    }

    public void ResetCooldown() => m_NextTime = 0;
    public bool GetLock() => isLock;
    public void SetLock(bool value) => isLock = value;
    public bool GetActive() => m_ActiveValue > 0;

    /// <summary>Counts: who has been switched off twice must be switched on twice.</summary>
    public void SetActive(bool on)
    {
        m_ActiveValue += on ? 1 : -1;
        Listeners.Call(onActiveChange, listener => listener(GetActive()));
        if (!GetActive()) director?.Stop();
    }

    public void Begin(PlayerController source)
    {
        if (!canUse) return;
        foreach (var effect in m_EffectItems) effect.OnActive(source);
        if (costSp > 0) player?.RemoveSp(costSp);
        isCooldown = true;
        m_NextTime = Time.Now + cooldown;
        if (director?.Timeline is { } timeline) Play(timeline, source.GetAttack(attackMul));
    }

    void Play(TimelineAsset timeline, float attack)
    {
        foreach (var track in timeline.Tracks)
        {
            if (track is not ProjectilePlayableTrack) continue;
            foreach (var clip in track.Clips) ((ProjectilePlayableAsset)clip).attack = attack;
        }
        director!.Play();
        // What begins at once goes where he looks now: in this frame he may turn elsewhere.
        if (director.IsPlaying) director.Evaluate();
    }

    public void End() => director?.Stop();
}
