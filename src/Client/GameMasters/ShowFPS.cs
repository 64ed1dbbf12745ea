/*
 * Averages the frame rate over spans of slightly more than two seconds and writes it with the ping
 * into a label on its own canvas. Counting goes on while the label is hidden, so GetFps does not
 * depend on Visible.
 */
namespace Skarn.Client;

/// <summary>Counts the frames of each second, and shows them with the ping to those who want to see it.</summary>
public sealed class ShowFPS : Component
{
    const float fpsMeasuringDelta = 2;

    static ShowFPS? m_Current;

    Label m_Label = null!;
    float timePassed;
    int m_FrameCount, m_FPS;

    static ShowFPS() => Application.Ended += static () => m_Current = null;

    public static ShowFPS current => LastingComponent.Get(ref m_Current);

    public bool Visible { set => m_Label.Node.Active = value; }

    /// <summary>0 in the first seconds.</summary>
    public int GetFps() => m_FPS;

    protected override void OnCreated()
    {
        Node.Add(new Canvas { sortingOrder = 2100, touchable = false });
        // Starts hidden, until Visible is set.
        var text = new Node("Text", Node, active: false);
        var place = text.Add<Rect>();
        (place.left, place.top, place.width, place.height) = (Screen.CanvasSize.X / 2 - 300, 0, 100, 100);
        m_Label = text.Add(new Label { size = 30, color = new(1, 0.5f, 0), outline = 0.08f, align = Align.TopLeft, shrink = false });
    }

    protected override void OnFrame()
    {
        m_FrameCount++;
        timePassed += Time.Delta;
        if (timePassed > fpsMeasuringDelta)
        {
            // Divides by the time really passed, as the last frame overshoots the span: 121 frames
            // in 2.01 seconds give 60.19, cut to 60.
            m_FPS = (int)(m_FrameCount / timePassed);
            (timePassed, m_FrameCount) = (0, 0);
        }
        if (m_Label.Node.Active) m_Label.text = $"FPS: {m_FPS} PING: {NetManager.Instance.GetPing()}";
    }
}
