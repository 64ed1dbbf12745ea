using System.Numerics;

namespace Skarn.Client;

/// <summary>Moves all wandering textures by one clock: those of equal speed keep in step.</summary>
public sealed class ScrollUVManager : Component
{
    static ScrollUVManager? s_current;

    readonly List<(Material Material, Vector2 Velocity)> m_components = [];

    public static ScrollUVManager current => LastingComponent.Get(ref s_current);

    /// <summary>The same material may be added more than once.</summary>
    public void AddComponent(Material material, Vector2 velocity) => m_components.Add((material, velocity));

    /// <summary>Takes away what was added last.</summary>
    public void RemoveComponent(Material? material)
    {
        var index = m_components.FindLastIndex(component => component.Material == material);
        if (index >= 0) m_components.RemoveAt(index);
    }

    protected override void OnFrame()
    {
        foreach (var (material, velocity) in m_components)
        {
            // Whole textures more or less look the same, but large numbers would tremble.
            var offset = velocity * (float)Time.Now;
            material.TextureOffset = offset - new Vector2(MathF.Floor(offset.X), MathF.Floor(offset.Y));
        }
    }
}
