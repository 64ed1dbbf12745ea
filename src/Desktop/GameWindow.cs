using Raylib_cs;

namespace Skarn.Desktop;

/// <summary>The native window: shows the running game loop and tells it what the player does.</summary>
public sealed unsafe class GameWindow : IDisposable
{
    readonly GlGraphics _graphics;
    readonly ScenePainter _painter;
    readonly InputReader _input;
    readonly SoundDevice _sound;
    string? _pictureFile;
    int _collections;
    bool _memoryIsLow;

    public GameWindow(string title, int width = 1280, int height = 720)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        // Without the second one the network would stand still in a minimised window.
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow | ConfigFlags.VSyncHint | ConfigFlags.HighDpiWindow);
        WindowOpener.Open(width, height, title);
        // Escape is the back key.
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(640, 360);
        Raylib.SetTargetFPS(Math.Max(60, Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor())));
        _graphics = new();
        _painter = new(_graphics);
        _input = new();
        Clipboard.Read = Raylib.GetClipboardText_;
        Clipboard.Write = Raylib.SetClipboardText;
        DeviceFigures.Read = Gl.Describe;
        Screen.ReadPixels = ReadPixels;
        _sound = new(SoundOutput.Current);
        Measure();
        GameLoop.Current.Drawing += Draw;
    }

    /// <summary>For pictures made beside the scene, such as portraits.</summary>
    public IGraphics Graphics => _graphics;

    /// <summary>How often the graphics device was told to draw in the last frame.</summary>
    public int Draws { get; private set; }

    /// <summary>The game's own seconds for each frame, for runs that must show the same pictures however fast they are drawn; else as long as it took.</summary>
    public float? FrameTime { get; set; }

    /// <summary>Runs the game until the player closes the window or the game wants to quit.</summary>
    public void Run()
    {
        while (!Raylib.WindowShouldClose() && !Application.WantsToQuit) Step();
        Application.End();
    }

    void Step()
    {
        Measure();
        Application.TellPaused(Raylib.IsWindowMinimized());
        Application.TellFocused(Raylib.IsWindowFocused());
        WatchMemory();
        _input.Read();
        Raylib.BeginDrawing();
        GameLoop.Current.Step(FrameTime ?? Raylib.GetFrameTime());
        // Shows the picture, waits for the next frame's turn and collects what the player has done.
        Raylib.EndDrawing();
    }

    /// <summary>The runtime learns with each collection how full the system's memory is.</summary>
    void WatchMemory()
    {
        if (_collections == GC.CollectionCount(0)) return;
        _collections = GC.CollectionCount(0);
        var memory = GC.GetGCMemoryInfo();
        var isLow = memory.MemoryLoadBytes > memory.HighMemoryLoadThresholdBytes;
        if (isLow && !_memoryIsLow) Application.TellMemoryLow();
        _memoryIsLow = isLow;
    }

    static void Measure() => Screen.Resize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());

    void Draw()
    {
        if (Application.IsPaused) return;
        _graphics.StartFrame();
        _painter.Draw(SceneView.Current);
        Draws = _graphics.EndFrame();
        if (_pictureFile is null) return;
        Save(_pictureFile);
        _pictureFile = null;
    }

    /// <summary>Saves the next frame as a PNG file.</summary>
    public void SavePicture(string file) => _pictureFile = file;

    static void Save(string file) => File.WriteAllBytes(file, Screen.Capture(new(0, 0, Screen.Width, Screen.Height))!.ToPng());

    static byte[] ReadPixels()
    {
        var pixels = Rlgl.ReadScreenPixels(Screen.Width, Screen.Height);
        var copy = new ReadOnlySpan<byte>(pixels, Screen.Width * Screen.Height * 4).ToArray();
        Raylib.MemFree(pixels);
        return copy;
    }

    public void Dispose()
    {
        _sound.Dispose();
        Raylib.CloseWindow();
    }
}
