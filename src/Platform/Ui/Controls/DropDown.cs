namespace Skarn.Platform;

/// <summary>Shows one of several texts; a click opens the list to choose another.</summary>
public sealed class DropDown : Selectable, IPointerClick
{
    /// <summary>Raised by every real change, whoever made it.</summary>
    public EventList<int> onChanged = new();
    public Label? label;
    /// <summary>Arranges the choices; shown while it is open.</summary>
    public Node? list;
    /// <summary>One choice: a button with a label. It stays hidden in the list.</summary>
    public Button? item;

    public List<string> options
    {
        get;
        set
        {
            field = value;
            Show();
        }
    } = [];

    /// <summary>-1 for none.</summary>
    public int selectedIndex
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Show();
            onChanged.Raise(value);
        }
    } = -1;

    void Show()
    {
        if (label) label.text = selectedIndex >= 0 && selectedIndex < options.Count ? options[selectedIndex] : "";
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (!interactable || !list || !item) return;
        if (list.Active) Close();
        else Open();
    }

    void Open()
    {
        for (var i = 0; i < options.Count; i++)
        {
            var index = i;
            var choice = item!.Node.Clone(list);
            choice.GetBelow<Label>(includeInactive: true)?.text = options[i];
            choice.Get<Button>()!.onClick += () =>
            {
                Close();
                selectedIndex = index;
            };
            choice.Active = true;
        }
        list!.Active = true;
    }

    void Close()
    {
        foreach (var choice in list!.Children)
            if (choice != item!.Node) choice.Destroy();
        list.Active = false;
    }

    protected internal override void OnCreated()
    {
        if (item) item.Node.Active = false;
        if (list) list.Active = false;
        Show();
    }
}
