/*
 * Presents one portrait in the selection list by key: its id, icon, lock and selection mark. The
 * Select action comes from whoever builds the entry, and that owner also sets selected.
 */
namespace Skarn.Client;

/// <summary>A portrait among all those to choose from.</summary>
public sealed class PlayerIconData(PlayerIconItemData item, BindAction select) : BindableDataProvider
{
    bool m_Selected;

    public int iconId => item.iconId;

    public string description => item.GetDescription();

    /// <summary>
    /// Asked anew at each read, so IsLock gives the database's present answer.
    /// </summary>
    public bool isObtained => PlayerIconDatabase.IsObtained(iconId);

    public bool selected
    {
        get => m_Selected;
        set
        {
            m_Selected = value;
            // Signalled even when the value stays the same.
            SetChanged("IsSelect");
        }
    }

    public override string GetString(string key) => key == "ID" ? $"{iconId}" : "";

    public override Sprite? GetSprite(string key) => key == "Icon" ? item.GetIcon() : null;

    public override bool GetBool(string key) => key switch
    {
        "IsLock" => !isObtained,
        "IsSelect" => m_Selected,
        _ => false,
    };

    public override BindAction? GetAction(string key) => key == "Select" ? select : null;
}
