namespace Skarn.Client;

/// <summary>Shows its sprite as often as its value says, in a row about its middle.</summary>
public sealed class SliderImage : RepeatedImage
{
    /// <summary>From one copy to the next.</summary>
    public float m_offset = 100;

    public int Value { get; set; } = 1;

    protected override void Repeat(UiMesh mesh, Area target, Area uv, uint color)
    {
        for (var i = 0; i < Value; i++)
        {
            var offset = m_offset * (i - (Value - 1) / 2f);
            mesh.Quad(m_dir == Direction.Horizontal ? target with { X = target.X + offset } : target with { Y = target.Y + offset }, uv, color);
        }
    }
}
