using System.Globalization;
using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>A stick that shows a skill and how long it cools down, for templates to bind.</summary>
public sealed class SkillJoyStickControl : JoyStickControl
{
    public Image? iconImage;
    public Image? coolImage;
    public Image? lockImage;
    public Label? coolText;
    public bool coolClockWise = true;

    /// <summary>Played on the element while the skill can be used.</summary>
    public string canUseEffect = "";
    public UIComponent? effectComponent;

    [JsonIgnore] public bool Visible { set => Node.Active = value; }
    [JsonIgnore] public Sprite? icon { set => iconImage?.sprite = value; }
    [JsonIgnore] public bool SetCanDrag { set => IsCanDrag(value); }

    [JsonIgnore]
    public bool canUse
    {
        set
        {
            if (value) effectComponent?.Play(canUseEffect);
            else effectComponent?.Stop(canUseEffect);
        }
    }

    [JsonIgnore]
    public bool isCooldown
    {
        set
        {
            coolText?.Node.Active = value;
            coolImage?.Node.Active = value;
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var graphic in (ReadOnlySpan<Graphic?>)[iconImage, coolImage, coolText, lockImage]) graphic?.touchable = false;
        lockImage?.Node.Active = false;
    }

    protected override void OnLock()
    {
        base.OnLock();
        lockImage?.Node.Active = true;
    }

    protected override void OnUnlock()
    {
        base.OnUnlock();
        lockImage?.Node.Active = false;
    }

    /// <summary>Both in seconds.</summary>
    public void UpdateCooldown(float time, float interval)
    {
        coolImage?.fill = coolClockWise ? Image.Fill.Clockwise : Image.Fill.CounterClockwise;
        coolImage?.fillAmount = interval > 0 ? 1 - Math.Clamp(time / interval, 0, 1) : 0;
        coolText?.text = ((int)MathF.Ceiling(interval - time)).ToString(CultureInfo.InvariantCulture);
    }
}
