using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>The picture of a skill, which explains it when it is pressed.</summary>
public sealed class SkillImage : Component, IPointerDown
{
    SkillConfig? m_skill;

    public Image? icon;

    [JsonIgnore]
    public SkillConfig? skill
    {
        set
        {
            m_skill = value;
            if (value == null || !icon) return;
            icon.Node.Active = true;
            if (value.baseIcon != null) icon.sprite = value.baseIcon;
        }
    }

    protected override void OnCreated() => icon?.touchable = true;

    public void OnPointerDown(PointerEvent pointer)
    {
        if (m_skill != null) TipWindow.ShowTip("skill", icon?.Node, m_skill);
    }
}
