using System.Globalization;
using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>The picture of a skill, or of something else that cools down.</summary>
public sealed class ExIcon : Component
{
    /// <summary>Seconds; no real cool-down lasts longer than a battle.</summary>
    const int LongestCounted = 1000;

    UIComponent? m_element;
    float m_cooldownTime, m_cooldownStartTime, m_curTime;
    bool m_isCooling, m_empty, m_disable, darkening;

    public Image? m_iconImage;
    public Image? percentImage;
    public Label? counterText;
    public Image? disableImage;
    public Color normalColor = Color.White;
    public Color coolColor = new(0.5f, 0.5f, 0.5f, 1);

    /// <summary>What is hidden while it is pressed. Plays the end of cool-downs.</summary>
    public Node? content;
    public bool cdEffect;

    [JsonIgnore] public Sprite? icon { set => m_iconImage?.sprite = value; }
    [JsonIgnore] public float percent { set => percentImage?.fillAmount = value; }

    [JsonIgnore]
    public bool empty
    {
        get => m_empty;
        set
        {
            if (m_empty == value) return;
            m_empty = value;
            m_iconImage?.Node.Active = !value;
            m_disable = false;
            disableImage?.Node.Active = false;
            ShowCooldown(false);
        }
    }

    [JsonIgnore]
    public bool disable
    {
        get => m_disable;
        set
        {
            if (m_empty || m_disable == value) return;
            m_disable = value;
            disableImage?.Node.Active = value;
        }
    }

    [JsonIgnore]
    public bool iconImageDarkening
    {
        get => darkening;
        set
        {
            if (darkening == value) return;
            darkening = value;
            Tint();
        }
    }

    [JsonIgnore]
    public bool clickEffect
    {
        set
        {
            foreach (var controller in content?.GetAllBelow<RenderVisibleController>(includeInactive: true) ?? []) controller.SetVisible(!value);
        }
    }

    protected override void OnCreated()
    {
        m_element = content?.Get<UIComponent>();
        empty = true;
    }

    /// <summary>Its length and when it began on the battle's clock, in seconds.</summary>
    public void StartCooldown(float time, float cur)
    {
        if (m_empty) return;
        (m_cooldownTime, m_cooldownStartTime, m_curTime, m_isCooling) = (time, cur, MatchTime.currentTime - cur, true);
        if (m_curTime >= time) StopCooldown();
        else ShowCooldown(true);
    }

    public void StopCooldown()
    {
        if (m_empty) return;
        if (cdEffect && m_isCooling) m_element?.Play("ui_cd_end");
        m_isCooling = false;
        ShowCooldown(false);
    }

    protected override void OnFrame()
    {
        if (!m_isCooling) return;
        percent = m_cooldownTime > 0 ? Math.Clamp(m_curTime / m_cooldownTime, 0, 1) : 1;
        var left = m_cooldownTime > 0 ? (int)(m_cooldownTime - m_curTime) + 1 : 1;
        // A skill that the rules keep off cools down "for ever": no number can say how long.
        counterText?.text = left < LongestCounted ? left.ToString(CultureInfo.InvariantCulture) : "";
        if (m_cooldownTime <= m_curTime) StopCooldown();
        m_curTime = MatchTime.currentTime - m_cooldownStartTime;
    }

    void ShowCooldown(bool visible)
    {
        percentImage?.Node.Active = visible;
        counterText?.Node.Active = visible;
        Tint();
    }

    void Tint() => m_iconImage?.color = m_isCooling || darkening ? coolColor : normalColor;
}
