using System.Numerics;

namespace Skarn.Client;

/// <summary>Meshes that a scene repeats many times, with their places. Maps strew them, see <c>content/maps/README.md</c>.</summary>
public sealed class InstancedMeshData : DataAsset
{
    public List<InstancedMesh> instancedMeshes = [];

    /// <summary>For one frame.</summary>
    public void Draw()
    {
        foreach (var entry in instancedMeshes)
            if (entry.IsValid()) SceneView.Current.Draw(entry.mesh!.StillMesh, entry.material!, entry.matrices!, entry.layer);
    }
}

[Authored]
public sealed class InstancedMesh
{
    public ModelAsset? mesh;
    public Material? material;
    public List<Matrix4x4>? matrices;
    public Layer layer;

    public bool IsValid() => mesh != null && material != null && matrices != null;
}
