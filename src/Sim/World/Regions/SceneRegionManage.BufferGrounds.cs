namespace Skarn.Sim;

public sealed partial class SceneRegionManage
{
    public enum BufferType
    {
        Lava = 0,
    }
}
