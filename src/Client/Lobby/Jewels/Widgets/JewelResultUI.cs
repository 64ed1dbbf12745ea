namespace Skarn.Client;

/// <summary>A panel for drawn jewels.</summary>
public sealed class JewelResultUI : Component
{
    readonly List<JewelRewardIconUI> icons = [];

    public Button closeBtn = null!;
    public JewelRewardIconUI? template;
    /// <summary>Gets the icons.</summary>
    public Node? content;

    protected override void OnCreated() => closeBtn.onClick += Close;

    public void Show() => Node.Active = true;

    public void Close() => Node.Active = false;

    /// <summary>The first one changes places with any other, so that players cannot tell the best by its place. It does so in the array too.</summary>
    public void Refresh(JewelVisualData[] jewelVisualDatas)
    {
        if (jewelVisualDatas.Length > 1)
        {
            var other = Random.Shared.Next(1, jewelVisualDatas.Length);
            (jewelVisualDatas[0], jewelVisualDatas[other]) = (jewelVisualDatas[other], jewelVisualDatas[0]);
        }
        ShowIcons(jewelVisualDatas);
    }

    public void Refresh(JewelVisualData? jewelVisualData) => ShowIcons(jewelVisualData == null ? [] : [jewelVisualData]);

    void ShowIcons(ReadOnlySpan<JewelVisualData> jewels)
    {
        foreach (var icon in icons) icon.Node.Destroy();
        icons.Clear();
        if (!template || !content) return;
        foreach (var jewel in jewels)
        {
            var icon = template.Node.Clone(content).Get<JewelRewardIconUI>()!;
            if (jewel.icon != null || jewel.name != "") icon.Refresh(jewel.icon, jewel.name);
            if (jewel.amount > 0) icon.SetAmount(jewel.amountFormatString, jewel.amount);
            icon.Node.Active = true;
            icons.Add(icon);
        }
    }
}
