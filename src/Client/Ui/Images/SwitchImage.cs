namespace Skarn.Client;

/// <summary>Shows the sprite of a number; the last one also for all numbers beyond.</summary>
public sealed class SwitchImage : StepImage
{
    /// <summary>The number of the first sprite. Below it nothing is shown.</summary>
    public int startValue;

    public int Value
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            sprite = GetSprite();
        }
    } = -1;

    public int MaxValue => startValue + spriteList.Count - 1;

    public override Sprite? GetSprite() =>
        Value < startValue || spriteList.Count == 0 ? null : spriteList[Math.Min(Value, MaxValue) - startValue];
}
