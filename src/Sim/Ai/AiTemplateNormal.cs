namespace Skarn.Sim;

/// <summary>Wants nothing.</summary>
sealed class AiTemplateNormal : AiTemplate;
