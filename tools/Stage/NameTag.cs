using System.Numerics;

namespace Skarn.Stage;

/// <summary>Keeps a piece of the panel over a hero's head.</summary>
sealed class NameTag : Component
{
    static readonly Vector3 Top = new(0, 410, 0);

    public required Node Hero { get; init; }
    public required Camera Camera { get; init; }

    protected override void OnAfterFrame()
    {
        var point = Camera.WorldToScreen(Hero.Position + Top) / Screen.CanvasScale;
        Get<Rect>()!.anchoredPosition = new(point.X, point.Y);
    }
}
