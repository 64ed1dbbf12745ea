/*
 * Defines the skills of both heroes and the buffers that skills, bullets, items and the scene hand
 * out. Everything is tied together by string keys: a skill names a bullet or a buffer, and a
 * bullet may name a buffer in turn. AddSkills has to run before the roles and items are added,
 * because those look up skill ids by name. Small local functions build the effects, so that each
 * entry shows only what is special about it.
 */
namespace Skarn.Sim.Tests;

static partial class SampleContent
{
    // Skills of the archer, then of the mage.
    public const string Shot = "Shot";              // attack: a bullet of 100 damage
    public const string Volley = "Volley";          // charged up to 1 s: a wide hit, uncharged one arrow
    public const string Dash = "Dash";              // 300 units ahead
    public const string Heal = "Heal";              // 200 hp for 50 sp
    public const string Beam = "Beam";              // attack: a ray
    public const string Boomerang = "Boomerang";
    public const string StunWave = "StunWave";      // all enemies within 400
    public const string Meteor = "Meteor";          // costs one of its stored uses
    public const string Occupy = "Occupy";          // of both, passive: the right to take floors

    // Buffers.
    public const string Stun = "Stun";              // 1 s
    public const string Slow = "Slow";              // 2 s, -20 % speed, three stacks
    public const string Burning = "Burning";        // 3 s, 50 damage each second
    public const string Embers = "Embers";          // 1 s, no effect
    public const string Shield = "Shield";          // 5 s, takes 100 damage
    public const string Dashing = "Dashing";
    public const string FloorRight = "FloorRight";
    public const string Strength = "Strength";      // 5 s, +20 % damage
    public const string Calm = "Calm";              // 5 s, immune to stuns

    static void AddSkills(ConfigManage config)
    {
        config.AddSkill(Shot, new() { cdTime = 500, aiUseRange = 800, effects = [Fires(ArrowBullet)] });
        // The two charge ranges meet without a gap or overlap: a hold of 300 ms fires the arrow,
        // one of 700 ms the wide hit. The upper range ends at maxChargeTime, so change both
        // together.
        config.AddSkill(Volley, new()
        {
            cdTime = 3000,
            aiUseRange = 400,
            aiUseWaitTimeMin = 500,
            aiUseWaitTimeMax = 1000,
            maxChargeTime = 1000,
            effects = [Fires(ArrowBullet, 0, 499), Fires(VolleyBullet, 500, 1000)],
        });
        config.AddSkill(Dash, new() { cdTime = 2000, effects = [Gives(Dashing)] });
        // The heroes have at most 100 sp, so a full store pays for two uses, with 10 s of cooldown
        // between them.
        config.AddSkill(Heal, new()
        {
            cdTime = 10000,
            aiUseRange = 800,
            skillCost = RoleSkillConfig.SkillCost.Sp,
            skillCostValue = 50,
            effects = [new() { effectType = EffectDefine.EffectType.heal, effectTarget = EffectDefine.ChooseTarget.source, healFixValue = 200 }],
        });
        config.AddSkill(Beam, new() { cdTime = 500, aiUseRange = 600, effects = [Fires(BeamBullet)] });
        config.AddSkill(Boomerang, new() { cdTime = 3000, aiUseRange = 600, effects = [Fires(BoomerangBullet)] });
        config.AddSkill(StunWave, new() { cdTime = 5000, aiUseRange = 400, effects = [Fires(WaveBullet)] });
        // Shares its bullet with the charged Volley, so a change to that bullet's radius or damage
        // changes both skills.
        config.AddSkill(Meteor, new() { aiUseRange = 400, skillCost = RoleSkillConfig.SkillCost.Count, effects = [Fires(VolleyBullet)] });
        // No button press is needed: the birth of the owner sets it off and gives him FloorRight.
        // Without this skill in a hero's list he gets no CanOccupyFloor from the sample content.
        config.AddSkill(Occupy, new()
        {
            lauchType = LauchType.Passive,
            inFightStateIfUse = false,
            autoUseEvents = [new() { tryTriggerEvent = TriggerEvent.OwnerBorn }],
            effects = [Gives(FloorRight)],
        });

        // For the charges, in milliseconds, from the least to the most.
        static EffectDefineSkill Fires(string bullet, int least = 0, int most = 100000) => new()
        {
            effectType = EffectDefine.EffectType.createBullet,
            createBulletInfo = [new() { createBullet_configName = bullet, chargeRange = new(least, most) }],
        };

        // The buffer goes to the user of the skill himself. Buffers for enemies travel with a
        // bullet instead, as the stun of WaveBullet does.
        static EffectDefineSkill Gives(string buffer) => new()
        {
            effectType = EffectDefine.EffectType.handleBuff,
            effectTarget = EffectDefine.ChooseTarget.source,
            handleBuff_buffID = buffer,
        };
    }

    static void AddBuffers(ConfigManage config)
    {
        const SimBufferConfig.BufferTag debuff = SimBufferConfig.BufferTag.debuff;

        // Lasts exactly as long as the wait for the new life that AddMatchRules sets, since both
        // use ReliveTime. Skills and collisions are off for that time.
        Add("role_soul_wait", ReliveTime, Changes(EffectDefine.PropType.CantUseSkill), Changes(EffectDefine.PropType.CantCollide));
        Add("RebornBuff", 1000, Changes(EffectDefine.PropType.DamageImmunity));
        Add("buff_express0", 1000);
        // Two tags in one mask: the general one for debuffs and its own. Calm works through the
        // second.
        Add(Stun, 1000, Changes(EffectDefine.PropType.Stun)).buffTagData = SimBufferConfig.TagMask(debuff) | SimBufferConfig.TagMask(SimBufferConfig.BufferTag.stun);
        // Has no effects of its own; the mask alone makes the immunity. It names only the stun
        // tag, so Slow and Burning, which are debuffs with other tags, are not covered.
        Add(Calm, 5000).immunityTagData = SimBufferConfig.TagMask(SimBufferConfig.BufferTag.stun);
        Add(Embers, 1000);
        Add(Strength, 5000, Changes(EffectDefine.PropType.DamageMul, 20));
        // 1,000,000 ms are over 16 minutes, far longer than the battle of two minutes, so the
        // right does not run out.
        Add(FloorRight, 1000000, Changes(EffectDefine.PropType.CanOccupyFloor));
        Add(Shield, 5000, On(TriggerEvent.BuffStart, new() { effectType = EffectDefine.EffectType.handShield, shieldValue = 100 }));
        // 1200 units a second for 250 ms make the 300 units of the dash. The buffer's life equals
        // the time of the movement; keep the two alike.
        Add(Dashing, 250, On(TriggerEvent.BuffStart, new() { effectType = EffectDefine.EffectType.movePos, movePos_speed = 1200, movePos_time = 250 }));

        var slow = Add(Slow, 2000, Changes(EffectDefine.PropType.SpeedMul, -20));
        slow.maxAmount = 3;
        slow.buffTagData = SimBufferConfig.TagMask(debuff) | SimBufferConfig.TagMask(SimBufferConfig.BufferTag.slow);

        // The damage is a fixed 50, independent of anybody's attack, and RelationType.All does not
        // limit it to enemies. The scene's lava hands out this buffer too.
        var burning = Add(Burning, 3000, On(TriggerEvent.BuffUpdate, new()
        {
            effectType = EffectDefine.EffectType.damage_O,
            damage_damages = [new() { damageRelation = RelationType.All, valueFixed = 50, damageType = EffectDefine.DamageType.direct }],
        }));
        // The effect hangs on BuffUpdate, so it needs an interval: 1000 ms, which goes three times
        // into the life of 3000 ms.
        burning.effectType = SimBufferConfig.EffectType.FixedTime;
        burning.effectTypePara = 1000;
        burning.buffTagData = SimBufferConfig.TagMask(debuff) | SimBufferConfig.TagMask(SimBufferConfig.BufferTag.lava);

        // Effects may be left out, as for Embers, which then only exists for its time. The
        // registered object is returned for callers that set tags or stacks.
        SimBufferConfig Add(string id, int life, params EffectDefineBuff[] effects)
        {
            var buffer = new SimBufferConfig { life = life, effects = effects };
            config.AddBufferConfig(id, buffer);
            return buffer;
        }

        // Writes the trigger into the effect it is given and returns that same object, so pass a
        // new one each time.
        static EffectDefineBuff On(TriggerEvent trigger, EffectDefineBuff effect)
        {
            effect.onEventCondition = new() { tryTriggerEvent = trigger };
            return effect;
        }

        // Applies when the buffer starts. The properties that are mere switches, such as Stun,
        // leave the value at 0; DamageMul and SpeedMul pass percentages.
        static EffectDefineBuff Changes(EffectDefine.PropType prop, int value = 0) => On(TriggerEvent.BuffStart, new()
        {
            effectType = EffectDefine.EffectType.propChange,
            propChange_defines = [new() { propType = prop, propChangeType = EffectDefine.PropChangeType.AddValue, value = value }],
        });
    }
}
