namespace Skarn.Client;

/// <summary>A line from one thing to another, wherever they go. An end whose thing is gone stays where it was.</summary>
public sealed class LineEffectController : Component
{
    public LineRenderer? lineRenderer;
    public Node? source, target;

    protected override void OnStarted()
    {
        if (!lineRenderer)
        {
            Enabled = false;
            return;
        }
        (lineRenderer.Enabled, lineRenderer.Local, lineRenderer.Points) = (true, false, [default, default]);
    }

    protected override void OnFrame()
    {
        if (source) lineRenderer!.Points[0] = source.Position;
        if (target) lineRenderer!.Points[1] = target.Position;
    }
}
