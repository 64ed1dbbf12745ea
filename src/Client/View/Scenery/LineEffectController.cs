namespace Skarn.Client;

/// <summary>Spans a line between two things and follows them.</summary>
public sealed class LineEffectController : Component
{
    public LineRenderer? lineRenderer;
    public Node? source, target;

    protected override void OnStarted()
    {
        Enabled = lineRenderer;
        if (!lineRenderer) return;
        (lineRenderer.Enabled, lineRenderer.Local, lineRenderer.Points) = (true, false, [default, default]);
        OnFrame();
    }

    protected override void OnFrame()
    {
        if (source) lineRenderer!.Points[0] = source!.Position;
        if (target) lineRenderer!.Points[1] = target!.Position;
    }
}
