using System.Text.Json.Serialization;

namespace Skarn.Sim;

/// <summary>One buffer: a state on a player or NPC that ends by time or by a rule.</summary>
public sealed class SimBufferConfig
{
    /// <summary>Ended before its life is over, it does not run its end effects.</summary>
    public bool canBreak;

    /// <summary>Most stacks; below 1 counts as 1.</summary>
    public int maxAmount;

    /// <summary>A sender keeps it on one target at a time.</summary>
    public bool bSameSenderOnlyOne;

    /// <summary>Only buffers of one sender stack; those of others stand beside them.</summary>
    public bool bNeedSameSender;

    /// <summary>The player sees its remaining time.</summary>
    public bool bHudStillTime;

    /// <summary>Buffers of one category replace each other; 0 or less: none.</summary>
    public int replaceCategory;

    /// <summary>How it yields to a newcomer: 0 by level, 1 always, 2 never, 3 to its own sender, 4 by level to its own sender.</summary>
    public int replaceType;
    public int replaceLevel;

    /// <summary>What the buffer counts as: a set of tags, see <see cref="SharesTag"/>.</summary>
    public BufferTag buffTagData;

    /// <summary>No buffer with any of these tags can be added meanwhile.</summary>
    public BufferTag immunityTagData;
    public int damageMul;
    public EffectType effectType;

    /// <summary>Milliseconds.</summary>
    public int life;

    /// <summary>Milliseconds between the updates of a <see cref="EffectType.FixedTime"/> buffer.</summary>
    public int effectTypePara;
    public int propertyId;
    public EffectDefineBuff[] effects = [];

    /// <summary>Single tags. A set of them, of this same type, holds tag n as bit n - 1.</summary>
    [JsonConverter(typeof(BufferTagsConverter))]
    public enum BufferTag
    {
        buff = 1,
        debuff = 2,
        stun = 3,
        slow = 4,
        poison = 5,
        dot = 6,

        /// <summary>Gone with the next use of a skill that is free to use.</summary>
        skillSelfDirectAllow = 7,
        lava = 8,
    }

    public enum EffectType
    {
        Time = 0,

        /// <summary>As <see cref="Time"/>, with an update at each interval.</summary>
        FixedTime = 1,
    }

    /// <summary>The set with just this tag.</summary>
    public static BufferTag TagMask(BufferTag tag) => (BufferTag)(1 << (int)tag - 1);

    /// <summary>Whether two sets of tags have one in common.</summary>
    public static bool SharesTag(BufferTag tags, BufferTag others) => BitOp.calValueTotalOne((int)(tags & others)) > 0;
}
