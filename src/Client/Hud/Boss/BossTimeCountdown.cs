using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>A bar that grows until the big boss has won, with a sign at its tip.</summary>
public sealed class BossTimeCountdown : Component
{
    public float totalWidth = 600;

    /// <summary>Repeats its picture and does not stretch it. The sign is pinned to its end.</summary>
    public Image? progressImage;
    public Image? iconImage;

    [JsonIgnore] public bool visible { set => Node.Active = value; }
    [JsonIgnore] public Sprite? icon { set => iconImage?.sprite = value; }

    /// <summary>How much of a time has passed: all of one that has no length.</summary>
    public static float Share(float time, float length) => length <= 0 ? 1 : Math.Clamp(time / length, 0, 1);

    public void UpdateTime(float time, float length) => progressImage?.rect.width = Share(time, length) * totalWidth;
}
