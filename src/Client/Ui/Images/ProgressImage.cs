namespace Skarn.Client;

/// <summary>Shows the sprite for how far something has come, from 0 to 1.</summary>
public sealed class ProgressImage : StepImage
{
    public float Progress
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            sprite = GetSprite();
        }
    }

    public override Sprite? GetSprite() =>
        spriteList.Count == 0 ? null : spriteList[Math.Clamp((int)(Progress * spriteList.Count), 0, spriteList.Count - 1)];
}
