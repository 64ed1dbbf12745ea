namespace Skarn.Client;

/// <summary>Asks before new content is loaded, shows how far it is, and what went wrong.</summary>
public sealed class UpdateWindow : Window
{
    const float High = 436, Low = 372;

    public Node ask = null!, progress = null!, failed = null!;
    public Button load = null!, again = null!, goOn = null!;
    public Label size = null!, content = null!, percentage = null!, reason = null!;
    public Rect frame = null!, runner = null!;
    public Slider bar = null!;

    /// <summary>After a failure: true to try it again, false to play with what is there.</summary>
    public bool? TriesAgain { get; private set; }

    protected override void OnInit()
    {
        load.onClick += static () => DlcManager.ReadyDownLoad = true;
        again.onClick += () => TriesAgain = true;
        goOn.onClick += () => TriesAgain = false;
    }

    protected override void OnShow() => Refresh();

    protected override void OnFrame()
    {
        if (IsShow) Refresh();
    }

    void Refresh()
    {
        ask.Active = DlcManager.NeedDownLoad;
        failed.Active = DlcManager.UpdateError;
        progress.Active = !ask.Active && !failed.Active;
        frame.height = progress.Active ? Low : High;
        if (!failed.Active) TriesAgain = null;

        var (loaded, total) = (DlcManager.GetLoadedSize(), DlcManager.GetLoadTotalSize());
        // A few texts are not nothing.
        size.text = TextManager.GetText("NewContentLoad", $"{Math.Max(total, 0.1f):0.0}");
        reason.text = TextManager.GetText(DlcManager.ErrorKey);
        content.text = total > 0 ? TextManager.GetText("NewContentProgress", $"{loaded:0.0}", $"{Math.Max(total, 0.1f):0.0}") : TextManager.GetText("waitLoading");
        bar.value = total > 0 ? loaded / total : 0;
        percentage.text = $"{(int)(bar.value * 100)}%";
        // The hero's feet are in the middle of the picture, and what he carries stays in the window.
        var way = bar.Get<Rect>()!.size.X;
        runner.left = Math.Min(bar.value * way, way - 64) - runner.width / 2;
    }
}
