/*
 * Reports effects of skills, bullets and buffers that can never happen, would change nothing or
 * would not be undone properly, and buffers without a life. Check goes through the three kinds of
 * asset in turn and passes their effects to the Find methods, which return the text of a fault, or
 * null if they see none. Skills are only searched for empty effects, bullets also for their
 * trigger, and buffers for all three faults. No state is kept, and errors are made while the
 * caller enumerates them.
 */
using Skarn.Client;
using Skarn.Sim;
using EffectType = Skarn.Sim.EffectDefine.EffectType;

namespace Skarn.ContentBuilder;

/// <summary>Effects of skills, bullets and buffers: does each happen, do something, and end as it began?</summary>
sealed class EffectCheck : IContentCheck
{
    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        foreach (var (file, skill) in content.Files<SkillConfig>())
        {
            // A skill without a config counts as one without effects, so it passes here.
            foreach (var effect in skill.config?.effects ?? [])
                if (FindEmpty(effect) is { } fault) yield return file.Error(fault, "\"effects\"");
        }

        foreach (var (file, bullet) in content.Files<BulletConfig>())
        {
            foreach (var effect in bullet.effectDefineBullet)
            {
                // The trigger comes first: an effect with the wrong one gets only that error, even
                // if it is empty too.
                var fault = effect.triggerEvent != TriggerEvent.BulletHit ? "an effect of a bullet never happens without \"triggerEvent\": \"BulletHit\"" : FindEmpty(effect);
                if (fault != null) yield return file.Error(fault, $"\"{effect.triggerEvent}\"", "\"effectDefineBullet\"");
            }
        }

        foreach (var (file, buffer) in content.Files<BufferConfig>())
        {
            // Life is a whole number of milliseconds here, so 1 is the least that passes; 0 and
            // negative values are reported.
            if (buffer.life < 1) yield return file.Error("it ends as soon as it begins: it needs a life in milliseconds", "\"life\"");
            // An effect gets one error at most, because ?? stops at the first fault: never
            // happening hides being empty, and being empty hides not being undone.
            foreach (var effect in buffer.effects)
                if ((FindNever(effect, buffer) ?? FindEmpty(effect) ?? FindLasting(effect)) is { } fault) yield return file.Error(fault, $"\"{effect.onEventCondition.tryTriggerEvent}\"", "\"effects\"");
        }
    }

    /// <summary>
    /// The arms are tried from the top. BuffUpdate passes only with both FixedTime and a positive
    /// effectTypePara, so FixedTime with 0 is reported. The bullet events are matched as a range of
    /// enum values, so a member of TriggerEvent numbered between BulletBorn and BulletDestroy is
    /// reported as well.
    /// </summary>
    static string? FindNever(EffectDefineBuff effect, BufferConfig buffer) => effect.onEventCondition switch
    {
        { tryTriggerEvent: TriggerEvent.OwnerAttrChange, OwnerAttrChangeGetAttrCheck_Attr: AttrUtility.AttrEnum.Input } =>
            "an effect never happens: say when, \"onEventCondition\": { \"tryTriggerEvent\": \"BuffStart\" }",
        { tryTriggerEvent: TriggerEvent.BuffUpdate } when buffer is not { effectType: SimBufferConfig.EffectType.FixedTime, effectTypePara: > 0 } =>
            "BuffUpdate never happens: the buffer needs \"effectType\": \"FixedTime\" and the milliseconds between, effectTypePara",
        { tryTriggerEvent: (TriggerEvent.OwnerMove or TriggerEvent.Skill or >= TriggerEvent.BulletBorn and <= TriggerEvent.BulletDestroy) and var never } =>
            $"{never} never happens to who has a buffer",
        _ => null,
    };

    /// <summary>An effect without a type is one of damage.</summary>
    static string? FindEmpty(EffectDefine effect) => effect switch
    {
        { effectType: EffectType.damage_O, damage_damages: [], effectTimeLine: "", mainPlayerEffectTimeLine: "" } => "an effect does nothing: it needs another effectType or damage_damages",
        { effectType: EffectType.propChange, propChange_defines: [] } => "propChange does nothing without propChange_defines",
        { effectType: EffectType.handleBuff, handleBuff_buffID: "" } => "handleBuff does nothing without handleBuff_buffID",
        { effectType: EffectType.createBullet, createBulletInfo: [] } => "createBullet does nothing without createBulletInfo",
        _ => null,
    };

    /// <summary>What adds up is taken back once, when the buffer ends, however often it happened.</summary>
    static string? FindLasting(EffectDefineBuff effect) =>
        effect.effectType is EffectType.propChange or EffectType.damageIncrease or EffectType.damageAttachEffect && effect.onEventCondition is not { tryTriggerEvent: TriggerEvent.BuffStart, conditions: [] }
            ? $"{effect.effectType} is undone once, at the buffer's end, so it must happen once, on BuffStart without conditions; for more let the event give another buffer that has it"
            : null;
}
