using System.Numerics;

namespace Skarn.Client;

/// <summary>How the indicator of an aimed skill is drawn. Sizes are those of the scene, whatever the scale of its node.</summary>
public abstract class AimingBaseBehaviour : Component
{
    /// <summary>Once a frame; <paramref name="t"/> says how far the indicator has come, from 0 to 1.</summary>
    public abstract void Refresh(float t, AimingVisualConfig? config);

    protected float scaleFactor => 1 / Node.LocalScale.X;

    public Vector3 startPos => Node.Position;

    /// <summary>Lays the sprite round the behaviour's place.</summary>
    protected void Place(SpriteRenderer? renderer, float size)
    {
        if (!renderer) return;
        renderer.Node.Position = startPos;
        renderer.Node.LocalScale = new(size / (renderer.Sprite?.Size.X ?? 100));
    }

    protected void Stretch(LineRenderer? line, Vector3 end, float width)
    {
        if (!line) return;
        line.Local = false;
        line.Points.Clear();
        line.Points.AddRange([startPos, end]);
        line.StartWidth = line.EndWidth = width * Node.LocalScale.X;
    }
}
