/*
 * Gives a window a result and a callback for it: ShowDialog stores the callback and opens the
 * window, DialogResult is set before closing, and OnClose hands it over.
 */
namespace Skarn.Client;

/// <summary>A window over all others that hands its result to whoever has opened it. It goes with the game state.</summary>
public abstract class ModalWindow : Window
{
    const int Order = 1000;

    static Canvas? s_canvas;

    DialogResult mDialogResult;

    public Action<DialogResult>? onFinish;

    public static Canvas Canvas => s_canvas ? s_canvas : s_canvas = MakeCanvas();

    static Canvas MakeCanvas()
    {
        var canvas = WindowDatabase.CreateCanvas("Model Canvas", Order);
        canvas.mode = Canvas.Mode.Overlay;
        canvas.Node.Layer = Layer.CommonUI;
        canvas.Node.KeepAcrossScenes();
        return canvas;
    }

    public DialogResult DialogResult { get => mDialogResult; set => mDialogResult = value; }

    protected override void OnCreated()
    {
        // Before the base call, which reads addWindowList to decide whether to register the
        // window. Without closeAutoDestroy, closing only hides it, so the same instance can be
        // shown again.
        addWindowList = closeAutoDestroy = false;
        base.OnCreated();
    }

    public void ShowDialog(Action<DialogResult>? onFinished)
    {
        onFinish = onFinished;
        Show();
    }

    protected override void OnClose() => onFinish?.Invoke(mDialogResult);
}

public enum DialogResult
{
    None, OK, Cancel, Abort, Retry, Ignore, Yes, No,
}
