using Skarn.Sim;

namespace Skarn.Client;

/// <summary>One buffer: its rules, see <see cref="SimBufferConfig"/>, and what the player sees of it.</summary>
public sealed class BufferConfig : DataAsset, IDescribable
{
    public bool canBreak;

    /// <summary>Seconds for which a model keeps the look after the buffer's end.</summary>
    public float effectDelayTime;
    public int maxAmount;
    public bool bSameSenderOnlyOne;
    public bool bNeedSameSender;

    /// <summary>The window of buffers lists it.</summary>
    public bool bVisible = true;
    public int replaceCategory;
    public int replaceType;
    public int replaceLevel;
    public int propertyId;
    public SimBufferConfig.BufferTag buffTagData;
    public SimBufferConfig.BufferTag immunityTagData;
    public int damageMul;
    public SimBufferConfig.EffectType effectType;

    /// <summary>Milliseconds.</summary>
    public int life;
    public int effectTypePara;
    public EffectDefineBuff[] effects = [];

    // Keys of texts.
    [TextKey] public string showName = "";
    [TextKey] public string info = "";
    public Sprite? icon;

    public string GetTitle() => TextManager.GetText(showName);
    public Sprite? GetIcon() => icon;
    public string GetDescription() => TextManager.GetText(info);
}
