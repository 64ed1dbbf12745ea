namespace Skarn.Client;

/// <summary>Keeps what its camera shows in step with a flat picture behind it: a high window shows more of both, not a larger hero on the same island.</summary>
public sealed class CanvasCamera : Component
{
    Camera m_Camera = null!;

    /// <summary>Half the visible height at a distance of 1, in windows of the usual shape.</summary>
    float m_Slope;
    float m_WallHeight;

    /// <summary>What closes the view behind everything: it grows upwards as far as more is seen.</summary>
    public SpriteRenderer? wall;

    protected override void OnCreated()
    {
        m_Camera = Node.Get<Camera>()!;
        m_Slope = MathF.Tan(m_Camera.FieldOfView * MathF.PI / 360);
        m_WallHeight = wall?.Node.LocalPosition.Y ?? 0;
    }

    protected override void OnFrame()
    {
        var height = Screen.CanvasSize.Y / Screen.CanvasHeight;
        m_Camera.FieldOfView = MathF.Atan(m_Slope * height) * 360 / MathF.PI;
        if (wall?.Sprite is { } sprite) Raise(wall.Node, sprite.Size.Y, (height - 1) * m_Slope);
    }

    void Raise(Node wall, float height, float slope)
    {
        var (place, scale) = (wall.LocalPosition, wall.LocalScale);
        var gain = slope * (place.Z - Node.LocalPosition.Z);
        wall.LocalScale = scale with { Y = scale.X + gain / height };
        wall.LocalPosition = place with { Y = m_WallHeight + gain / 2 };
    }
}
