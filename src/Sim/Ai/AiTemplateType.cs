namespace Skarn.Sim;

/// <summary>The kinds of computer-controlled objects, each with decisions of its own.</summary>
public enum AiTemplateType
{
    normal = 0,
    bbj = 1,
    ddz = 2,
    canjiaoya = 3,
    normalPlayer = 4,
    freshMen1 = 5,

    /// <summary>Takes no decisions.</summary>
    escapePlayer = 6,
    count = 7,
}
