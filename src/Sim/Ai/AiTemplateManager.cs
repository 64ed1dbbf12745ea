namespace Skarn.Sim;

public sealed class AiTemplateManager
{
    public static readonly AiTemplateManager Instance = new();

    /// <summary>None for <see cref="AiTemplateType.escapePlayer"/>.</summary>
    public AiTemplate? GetAiTemplate(AiTemplateType type) => throw new NotImplementedException();
}
