/*
 * Copies title, icon and description from the bound provider and hands itself to TipWindow as the
 * thing to describe. CheckObserved is false for every key, so it asks for no changes and relies on
 * reading at each press.
 */
namespace Skarn.Client;

/// <summary>Opens a tooltip when it is pressed.</summary>
public sealed class BindDataToItemTip : Component, IBindableDataSource, IDescribable, IPointerDown
{
    IBindableDataProvider? m_Provider;
    string m_Title = "", m_Desc = "";
    Sprite? m_Icon;

    /// <summary>Which kind of tooltip.</summary>
    public string style = "item";
    public string titleKey = "", iconKey = "", descKey = "";

    public string GetTitle() => m_Title;
    public Sprite? GetIcon() => m_Icon;
    public string GetDescription() => m_Desc;

    public void OnPointerDown(PointerEvent pointer)
    {
        // Must come before ShowTip, or the getters would return the former texts.
        OnChange();
        TipWindow.ShowTip(style, Node, this);
    }

    public void Bind(IBindableDataProvider? provider) => m_Provider = provider;

    public void OnChange()
    {
        // Without a provider the last values stay.
        if (m_Provider != null) (m_Title, m_Icon, m_Desc) = (m_Provider.GetString(titleKey), m_Provider.GetSprite(iconKey), m_Provider.GetString(descKey));
    }

    public bool CheckObserved(string key) => false;
}
