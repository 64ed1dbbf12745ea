namespace Skarn.Platform;

/// <summary>Something wrong in authored content: where it stands and what it is. The rest of the content goes on without it.</summary>
public sealed class ContentError(string place, int line, string message, Exception? cause = null) : Exception(message, cause)
{
    /// <summary>A file, or "bundle:asset" once it is packed.</summary>
    public string Place => place;
    /// <summary>From 1; 0 when unknown.</summary>
    public int Line => line;

    public override string ToString() => line > 0 ? $"{place}({line}): error: {Message}" : $"{place}: error: {Message}";
}
