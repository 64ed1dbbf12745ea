namespace Skarn.Platform;

/// <summary>The system's clipboard; the back end connects it. Until then it works inside the game alone.</summary>
public static class Clipboard
{
    static string _own = "";

    public static Func<string> Read { get; set; } = () => _own;
    public static Action<string> Write { get; set; } = text => _own = text;

    public static string Text
    {
        get => Read() ?? "";
        set => Write(value);
    }
}
