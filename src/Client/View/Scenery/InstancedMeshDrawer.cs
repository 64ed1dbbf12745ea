namespace Skarn.Client;

/// <summary>Shows the repeated meshes of its scene, without a node for each.</summary>
public sealed class InstancedMeshDrawer : Component
{
    public InstancedMeshData? data;

    protected override void OnStarted() => Enabled = data != null;

    protected override void OnFrame() => data?.Draw();
}
