/*
 * Finds damage and heal effects whose relation leaves them nobody to act on, in two passes over
 * the content. The first holds the relations of each bullet's own effects against the relation of
 * the bullet itself. The second gathers which buffer names are given only to others, then looks in
 * those buffers for heals meant for the giver. Both reduce a RelationType to flags through
 * KindsOf, so that two relations can be compared by their overlap.
 */
using Skarn.Client;
using Skarn.Sim;
using ChooseTarget = Skarn.Sim.EffectDefine.ChooseTarget;
using EffectType = Skarn.Sim.EffectDefine.EffectType;

namespace Skarn.ContentBuilder;

/// <summary>Blows and cures that reach nobody, as they are for others than those who are met.</summary>
sealed class RelationCheck : IContentCheck
{
    [Flags]
    enum Kinds { None, Self = 1, Friends = 2, Enemies = 4 }

    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        foreach (var (file, bullet) in content.Files<BulletConfig>())
        {
            foreach (var effect in bullet.effectDefineBullet)
            {
                if (effect.effectTarget == ChooseTarget.source) continue;
                // An Enemy hit (4) in a SelfAndFriend bullet (1 + 2) shares no bit and is
                // reported; in an All bullet (7) it passes. One shared bit is enough.
                foreach (var relation in RelationsOf(effect).Where(relation => (KindsOf(relation) & KindsOf(bullet.bulletRelationType)) == Kinds.None))
                    yield return file.Error($"{effect.effectType} reaches nobody: it is for {relation}, and the bullet only meets {bullet.bulletRelationType}", $"\"{effect.effectType}\"", "\"effectDefineBullet\"");
            }
        }

        EffectDefine[] effects = [.. content.All<SkillConfig>().SelectMany(static skill => skill.config?.effects ?? []),
            .. content.All<BulletConfig>().SelectMany(static bullet => bullet.effectDefineBullet), .. content.All<BufferConfig>().SelectMany(static buffer => buffer.effects)];
        // Names of buffers that some effect gives under a relation without Self.
        var others = effects.Where(static effect => (KindsOf(effect.checkPlayerAddBuf_Relation) & Kinds.Self) == Kinds.None).SelectMany(static effect => effect.checkPlayerAddBuf_Checker).ToHashSet();
        // Any other mention of a name, outside buffers, also counts as a way to get the buffer
        // oneself, so a doubtful case stays unreported.
        var own = effects.Where(static effect => (KindsOf(effect.checkPlayerAddBuf_Relation) & Kinds.Self) != Kinds.None).SelectMany(static effect => effect.checkPlayerAddBuf_Checker)
            .Concat(content.Texts.Where(static text => text.Member != nameof(EffectDefine.checkPlayerAddBuf_Checker) && !text.Owner.IsAssignableTo(typeof(BufferConfig))).Select(static text => text.Text)).ToHashSet();
        foreach (var (file, buffer) in content.Files<BufferConfig>())
        {
            if (!others.Contains(buffer.Name) || own.Contains(buffer.Name)) continue;
            if (Array.Exists(buffer.effects, static effect => effect is { effectType: EffectType.heal, healRelation: RelationType.Self, effectTarget: not ChooseTarget.source }))
                yield return file.Error("it heals nobody: only others get this buffer, and without a healRelation it is for who gives it", "\"heal\"");
        }
    }

    static IEnumerable<RelationType> RelationsOf(EffectDefine effect) => effect.effectType switch
    {
        EffectType.heal => [effect.healRelation],
        EffectType.damage_O => effect.damage_damages.Select(static hit => hit.damageRelation),
        _ => [],
    };

    /// <summary>
    /// A relation not listed here becomes None, which overlaps with nothing: in the first pass it
    /// is reported, in the second it counts as without Self.
    /// </summary>
    static Kinds KindsOf(RelationType relation) => relation switch
    {
        RelationType.Self => Kinds.Self,
        RelationType.SelfAndFriend => Kinds.Self | Kinds.Friends,
        RelationType.OnlyFriend => Kinds.Friends,
        RelationType.Enemy => Kinds.Enemies,
        RelationType.SelfAndEnemy => Kinds.Self | Kinds.Enemies,
        RelationType.All => Kinds.Self | Kinds.Friends | Kinds.Enemies,
        _ => Kinds.None,
    };
}
