/*
 * Feeds the portrait window by key: it reads "Icons", "Desc" and "CanChange" from here, and finds
 * its actions under "Sure" and "Cancel". OnShow rebuilds the list with the portrait in use
 * selected. A click on another moves m_SelectIndex and the flags only; nothing is sent before
 * "Sure".
 */
namespace Skarn.Client;

/// <summary>All portraits, and the one that the player looks at.</summary>
public sealed class ChangeIconWindowData(Action close) : BindableDataProvider
{
    readonly List<PlayerIconData> m_Icons = [];
    int m_SelectIndex;

    PlayerIconData? Selected => m_Icons.Find(icon => icon.iconId == m_SelectIndex);

    public void OnShow()
    {
        m_SelectIndex = PlayerIconDatabase.GetCurIconIndex();
        m_Icons.Clear();
        foreach (var item in PlayerIconDatabase.items) m_Icons.Add(new(item, OnSelectAction) { selected = item.iconId == m_SelectIndex });
        SetChanged("Icons");
        ShowSelected();
    }

    void OnSelectAction(string id)
    {
        // The id has to be a whole number in text, as int.Parse throws on anything else.
        m_SelectIndex = int.Parse(id);
        foreach (var icon in m_Icons) icon.selected = icon.iconId == m_SelectIndex;
        ShowSelected();
    }

    void ShowSelected()
    {
        SetChanged("Desc");
        SetChanged("CanChange");
    }

    void OnSureAction(string id)
    {
        if (Selected is { isObtained: true }) NetManager.Instance.ChangeIcon(m_SelectIndex, close);
    }

    public override IEnumerable<IBindableDataProvider>? GetArrayData(string key) => key == "Icons" ? m_Icons : null;

    public override string GetString(string key) => key == "Desc" ? Selected?.description ?? "" : "";

    /// <summary>
    /// With portrait 3 in use, selecting 3 gives false, and selecting 5 gives true once it is
    /// obtained.
    /// </summary>
    public override bool GetBool(string key) => key == "CanChange" && Selected is { isObtained: true } && m_SelectIndex != PlayerIconDatabase.GetCurIconIndex();

    public override BindAction? GetAction(string key) => key switch
    {
        "Sure" => OnSureAction,
        "Cancel" => _ => close(),
        _ => null,
    };
}
