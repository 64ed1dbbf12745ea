/*
 * Shows one letter and sends the player's wish to take its gifts or delete it to NetLetterInfo.
 * Show stores the letter and fills the form; after that the events of NetLetterInfo bring the
 * changes, and only those for the stored letter count. Hiding keeps both the letter and the
 * subscriptions, which last from OnCreated to OnDestroyed.
 */
using static Skarn.Client.NetLetterInfo;

namespace Skarn.Client;

/// <summary>The letter that is being read, with what lies in it.</summary>
[FindsControls]
public sealed class LetterInfoForm : Component
{
    readonly List<AppendixItem> appendixItems = [];

    public Label? title, content;
    /// <summary>Around the content.</summary>
    public ScrollView? page;
    /// <summary>Stands where the gifts lie, and is copied for each.</summary>
    public AppendixItem? appendixItemPrefab;
    public Node? appendixContainer;
    public Button? getAppendixButton, deleteButton, closeButton;
    public Label? getAppendixButtonText, deleteButtonText, closeButtonText;

    /// <summary>None until the first one is opened.</summary>
    public Letter? letter { get; private set; }

    protected override void OnCreated()
    {
        // The pattern must not be seen among its copies, which are switched on one by one.
        appendixItemPrefab?.Node.Active = false;
        // Relies on the letter being set, which Show does before it makes the form visible.
        getAppendixButton?.onClick += () => Instance.GetAppendix([letter!.serialNo]);
        deleteButton?.onClick += () => Instance.DeleteLetter([letter!.serialNo]);
        closeButton?.onClick += Hide;
        Instance.OnLetterAppendixGetted += OnLetterAppendixGetted;
        Instance.OnLetterDeleted += OnLetterDeleted;
    }

    protected override void OnDestroyed()
    {
        // The connection may be gone when the program ends.
        Instance?.OnLetterAppendixGetted -= OnLetterAppendixGetted;
        Instance?.OnLetterDeleted -= OnLetterDeleted;
    }

    void OnLetterAppendixGetted(Letter changed)
    {
        // Gifts can be taken from many letters at once, so the answer may be for one that is not
        // open here.
        if (changed != letter) return;
        RefreshButtons();
        RefreshAppendix();
    }

    void OnLetterDeleted(LetterType letterType, long serialNo)
    {
        if (serialNo == letter?.serialNo) Hide();
    }

    public void Show(Letter letter)
    {
        this.letter = letter;
        title?.text = letter.showTitle;
        content?.text = letter.showContent;
        page?.verticalPosition = 1;
        RefreshAppendix();
        RefreshButtons();
        if (!letter.readed) Instance.SetReaded([letter.serialNo]);
        Node.Active = true;
    }

    public void Hide() => Node.Active = false;

    public void RefreshAppendix()
    {
        // The copies of the former letter go first, or its gifts would stand beside the new ones.
        foreach (var item in appendixItems) item.Node.Destroy();
        appendixItems.Clear();
        var gifts = letter?.appendixList;
        appendixContainer?.Active = gifts != null;
        if (gifts == null || !appendixItemPrefab) return;
        foreach (var gift in gifts)
        {
            var item = appendixItemPrefab.Node.Clone(appendixItemPrefab.Node.Parent).Get<AppendixItem>()!;
            // A request never shows its gifts as taken, even when appendixGetted is set.
            item.RefreshContent(gift, letter!.appendixGetted && letter.type != LetterType.Request);
            item.Node.Active = true;
            appendixItems.Add(item);
        }
    }

    public void RefreshButtons()
    {
        // The type is tested before the gifts, so a system message offers no taking even if its
        // state is Has. Of the other letters, one with waiting gifts has no delete button until
        // they are taken. A request has no close button.
        var (close, delete, take) = letter switch
        {
            { type: LetterType.Request } => (null, "delete", "agreeLetterRequest"),
            { type: LetterType.SystemMessage } => ("iknow", "delete", null),
            { appendixState: AppendixState.Has } => ("Close", null, "getLetterAppendix"),
            _ => ("Close", "delete", (string?)null),
        };
        Name(closeButton, closeButtonText, close);
        Name(deleteButton, deleteButtonText, delete);
        Name(getAppendixButton, getAppendixButtonText, take);
    }

    /// <summary>Without a text the button is not there.</summary>
    static void Name(Button? button, Label? label, string? key)
    {
        button?.Node.Active = key != null;
        if (key != null) label?.text = TextManager.GetText(key);
    }
}
