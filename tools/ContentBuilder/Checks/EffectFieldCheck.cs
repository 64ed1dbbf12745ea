using System.Reflection;
using Skarn.Client;
using Skarn.Sim;
using EffectType = Skarn.Sim.EffectDefine.EffectType;

namespace Skarn.ContentBuilder;

/// <summary>Effects that would do nothing, as what they say is for another type of effect or never comes.</summary>
sealed class EffectFieldCheck : IContentCheck
{
    /// <summary>The fields that begin with the name of a type, and that type.</summary>
    static readonly (FieldInfo Field, EffectType Type)[] Fields =
    [
        .. from field in typeof(EffectDefine).GetFields()
           from type in Enum.GetValues<EffectType>()
           where field.Name.StartsWith($"{type}".Replace("_O", "_"), StringComparison.Ordinal)
           // "handSkillButton_" begins with "handSkill" too.
           group type by field into types
           select (types.Key, types.MaxBy(static type => $"{type}".Length)),
    ];

    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        foreach (var (file, asset) in content.Files<DataAsset>())
        {
            foreach (var effect in EffectsOf(asset))
            {
                foreach (var (field, type) in Fields)
                    if (type != effect.effectType && IsFilled(field, effect)) yield return file.Error($"an effect of the type {effect.effectType} has no use for '{field.Name}': that is for {type}", $"\"{field.Name}\"");
                if (effect is EffectDefineSkill && effect.createBulletInfo.Any(static info => info.chargeRange.max == 0))
                    yield return file.Error("no bullet comes when the button was held: createBulletInfo needs a chargeRange, { \"max\": 100000 } for any time", "\"createBulletInfo\"");
            }
        }
    }

    static IEnumerable<EffectDefine> EffectsOf(DataAsset asset) => asset switch
    {
        SkillConfig skill => skill.config?.effects ?? [],
        BufferConfig buffer => buffer.effects,
        BulletConfig bullet => bullet.effectDefineBullet,
        heartBeatItemConfig item => item.effects,
        _ => [],
    };

    /// <summary>Numbers and switches have defaults that may be written out; texts and lists are there for a purpose.</summary>
    static bool IsFilled(FieldInfo field, EffectDefine effect) => field.GetValue(effect) is string { Length: > 0 } or Array { Length: > 0 };
}
