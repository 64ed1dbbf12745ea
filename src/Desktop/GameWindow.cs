using Raylib_cs;
using SkiaSharp;

namespace Skarn.Desktop;

/// <summary>The native window: shows the running game loop and feeds it with what the player does.</summary>
public sealed unsafe class GameWindow : IDisposable
{
    readonly GlGraphics _graphics;
    readonly ScenePainter _painter;
    string? _picture;

    public GameWindow(string title, int width = 1280, int height = 720)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        // Without the second one the network would stand still in a minimised window.
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow | ConfigFlags.VSyncHint | ConfigFlags.HighDpiWindow);
        Raylib.InitWindow(width, height, title);
        // Escape is the back key.
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(640, 360);
        Raylib.SetTargetFPS(Math.Max(60, Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor())));
        _graphics = new();
        _painter = new(_graphics);
        Measure();
        GameLoop.Current.Drawing += Draw;
    }

    public IGraphics Graphics => _graphics;
    public bool IsMinimized => Raylib.IsWindowMinimized();
    /// <summary>Draw calls of the last frame.</summary>
    public int Draws { get; private set; }

    static void Measure() => Screen.Resize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());

    /// <summary>Runs frames until the player closes the window or one of them says stop.</summary>
    public void Run(Func<bool> beforeFrame)
    {
        while (!Raylib.WindowShouldClose() && beforeFrame()) Step();
    }

    public void Step()
    {
        Measure();
        GameLoop.Current.Step(Raylib.GetFrameTime());
        Raylib.EndDrawing();
    }

    void Draw()
    {
        Raylib.BeginDrawing();
        _graphics.Draws = 0;
        _graphics.StartFrame();
        if (!IsMinimized) _painter.Draw(SceneView.Current);
        Draws = _graphics.Draws;
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        if (_picture is null) return;
        Save(_picture);
        _picture = null;
    }

    /// <summary>Saves the next frame as a PNG file.</summary>
    public void SavePicture(string file) => _picture = file;

    static void Save(string file)
    {
        int width = Screen.Width, height = Screen.Height;
        var pixels = Rlgl.ReadScreenPixels(width, height);
        using var image = SKImage.FromPixelCopy(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque), (nint)pixels);
        Raylib.MemFree(pixels);
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        using var stream = File.Create(file);
        data.SaveTo(stream);
    }

    public void Dispose()
    {
        GameLoop.Current.Drawing -= Draw;
        Raylib.CloseWindow();
    }
}
