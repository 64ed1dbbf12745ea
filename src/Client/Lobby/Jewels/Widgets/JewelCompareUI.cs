namespace Skarn.Client;

/// <summary>A jewel beside the one that could take its place.</summary>
public sealed class JewelCompareUI : JewelContainerUI
{
    public void Show(Jewel source, Jewel? target)
    {
        Show();
        RefreshNoSort(target == null ? [source] : [source, target]);
    }
}
