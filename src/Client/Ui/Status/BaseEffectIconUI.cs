namespace Skarn.Client;

/// <summary>The base of icons that can gleam, such as those of rare things.</summary>
public class BaseEffectIconUI : Component
{
    protected Material? curMatrial;
    protected Sprite? curSprite;

    public ScrollImage? scrollImage;
    /// <summary>Whether the gleam is taken away again each time the icon is put on anew.</summary>
    public bool closeEffect;
    /// <summary>In how many of the next frames that happens.</summary>
    public int times = -1;

    protected override void OnFrame()
    {
        if (times < 1) return;
        times--;
        SetIcon(curSprite, curMatrial);
        if (closeEffect) CloseEffect();
    }

    /// <summary>With a copy of the material, if there is one.</summary>
    public void SetIcon(Sprite? sprite, Material? effectMaterial = null)
    {
        (curSprite, curMatrial) = (sprite, effectMaterial?.Copy());
        if (!scrollImage) return;
        scrollImage.Enabled = true;
        (scrollImage.sprite, scrollImage.material) = (curSprite, curMatrial);
    }

    public void OpenEffect() => scrollImage?.material = curMatrial;
    public void CloseEffect() => scrollImage?.material = null;

    public void Clsear()
    {
        (curSprite, curMatrial) = (null, null);
        scrollImage?.sprite = null;
        CloseEffect();
    }

    public void CloseIcon() => scrollImage?.Enabled = false;
    public void SetRaycastTarget(bool value) => scrollImage?.touchable = value;
}
