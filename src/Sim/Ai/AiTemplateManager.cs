/*
 * Hands out one shared AiTemplate per AiTemplateType, with the enum value as array index, so the
 * entries must keep the enum's order; count lies past the end and throws.
 */
namespace Skarn.Sim;

public sealed class AiTemplateManager
{
    public static readonly AiTemplateManager Instance = new();

    /// <summary>By <see cref="AiTemplateType"/>.</summary>
    readonly AiTemplate?[] mAiTemplateMap =
    [
        new AiTemplateNormal(),
        new AiTemplateBBJ(),
        new AiTemplateDDZ(),
        new AiTemplateCanJiaoYa(),
        new AiTemplateNormalPlayer(),
        new AiTemplateFreshmen1(),
        null,
    ];

    /// <summary>None for <see cref="AiTemplateType.escapePlayer"/>.</summary>
    public AiTemplate? GetAiTemplate(AiTemplateType type) => mAiTemplateMap[(int)type];
}
