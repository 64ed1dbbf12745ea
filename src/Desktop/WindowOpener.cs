using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Raylib_cs;

namespace Skarn.Desktop;

/// <summary>
/// Opens the native window, or ends the program with a line about what the machine lacks. The window library goes on after
/// such a failure and crashes: the only moment to end in order is while it logs the cause.
/// </summary>
static unsafe partial class WindowOpener
{
    const int ApiUnavailable = 0x10006, VersionUnavailable = 0x10007, PlatformError = 0x10008, FormatUnavailable = 0x10009, PlatformUnavailable = 0x1000E;

    public static void Open(int width, int height, string title)
    {
        Raylib.SetTraceLogCallback(&Hear);
        Raylib.InitWindow(width, height, title);
        Raylib.SetTraceLogCallback(null);
        if (!Raylib.IsWindowReady()) EndWithoutOpenGl("no window");
        try
        {
            RuntimeHelpers.RunClassConstructor(typeof(Gl).TypeHandle);
        }
        catch (TypeInitializationException e)
        {
            EndWithoutOpenGl(e.InnerException!.Message.Split(". ")[0]);
        }
    }

    [GeneratedRegex("^GLFW: Error: (?<code>[0-9]+) Description: (?<cause>.*)")]
    static partial Regex Fault { get; }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Hear(int level, sbyte* format, sbyte* values)
    {
        var message = Logging.GetLogMessage((nint)format, (nint)values);
        if (Fault.Match(message) is { Success: true } fault) Judge(int.Parse(fault.Groups["code"].Value), fault.Groups["cause"].Value);
        Console.WriteLine($"{$"{(TraceLogLevel)level}".ToUpperInvariant()}: {message}");
    }

    /// <summary>Returns where the window can do without what is missing.</summary>
    static void Judge(int code, string cause)
    {
        switch (code)
        {
            case PlatformUnavailable:
                End($"The game finds no screen ({cause}). Start it from a desktop; on a machine without a screen: xvfb-run -a ./play");
                break;
            case ApiUnavailable or VersionUnavailable or FormatUnavailable:
            // This one also tells of cursors, joysticks and the like.
            case PlatformError when cause.Contains("Failed to create"):
                EndWithoutOpenGl(cause);
                break;
        }
    }

    static void EndWithoutOpenGl(string cause) =>
        End($"The game finds no OpenGL 3.3 to draw with ({cause}). Install or update the graphics driver; on Debian and Ubuntu: apt install libgl1 libgl1-mesa-dri");

    static void End(string message)
    {
        Console.Error.WriteLine(message);
        Environment.Exit(1);
    }
}
