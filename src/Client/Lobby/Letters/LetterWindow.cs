/*
 * Shows the letters of the current page in one shared list, and opens the clicked one in
 * letterInfoForm. The two page containers together give a LetterType, by which RefreshContent
 * fetches the letters, rebuilds the rows and chooses the buttons to show. Clicks only send
 * requests to NetLetterInfo; the rows change when its events come back. Rows are found by
 * serialNo, their key in the list. The subscriptions to NetLetterInfo and to page changes last
 * from OnShow to OnClose, those to the window's own controls are made once in OnInit.
 */
using static Skarn.Client.NetLetterInfo;

namespace Skarn.Client;

/// <summary>All letters, a page for each kind, and beside them the one that is being read.</summary>
public sealed class LetterWindow : Window
{
    const string SystemLetter = "systemLetter", SystemMessage = "systemMessage", GiftLetter = "giftLetter";
    const string BeRequestedGift = "beRequestedGift", BeGivedGift = "beGivedGift";

    public LetterInfoForm letterInfoForm = null!;
    public PageContainer mainPageContainer = null!, giftPageContainer = null!;
    /// <summary>The one list of all pages: it moves to the current one.</summary>
    public ListView listView = null!;
    public Button? getAllAppendixButton, readAllLetterButton, deleteAllLetterButton;
    public Label? letterAmount;
    public Toggle? dontBeRequestGiftToggle;
    /// <summary>Around the toggle and what it says.</summary>
    public Node? refusal;
    /// <summary>Shown while there is nothing on the page.</summary>
    public Node? nothing;

    /// <summary>
    /// Holds the current page alone, so the buttons for all letters act on that page and not on the
    /// others. It is read anew from the rows at each walk.
    /// </summary>
    IEnumerable<Letter> Listed => listView.viewItemList.OfType<LetterListViewItem>().Select(static item => item.letter);

    protected override void OnInit()
    {
        SetKeys(mainPageContainer, SystemLetter, SystemMessage, GiftLetter);
        SetKeys(giftPageContainer, BeRequestedGift, BeGivedGift);
        letterInfoForm.Hide();
        getAllAppendixButton?.onClick += OnGetAllAppendixButtonClick;
        readAllLetterButton?.onClick += OnReadAllLetterButtonClick;
        deleteAllLetterButton?.onClick += OnDeleteAllLetterButtonClick;
        dontBeRequestGiftToggle?.onChanged += OndontBeRequestGiftToggleValueChanged;
        listView.onItemClick += OnLetterListViewItemClicked;
    }

    static void SetKeys(PageContainer pages, params string[] keys)
    {
        // With another count of pages no key is set. GetCurrentLetterType takes a null key for the
        // first kind of its container.
        if (pages.pages.Count != keys.Length) return;
        for (var page = 0; page < keys.Length; page++) pages.SetPageKey(page, keys[page]);
    }

    protected override void OnShow()
    {
        mainPageContainer.onCurrentPageChanged += OnPageChanged;
        giftPageContainer.onCurrentPageChanged += OnPageChanged;
        Instance.OnLetterListUpdated += OnLetterListUpdated;
        Instance.OnLetterReaded += RefreshItem;
        Instance.OnLetterAppendixGetted += RefreshItem;
        Instance.OnLetterDeleted += OnLetterDeleted;
        Instance.OnDontBeRequestGiftChanged += OnDontBeRequestGiftChanged;
        Instance.OnNewLetter += OnNewLetter;
        // Comes last, so that a change of page finds OnPageChanged already listening.
        mainPageContainer.currentPageIndex = 0;
    }

    protected override void OnClose()
    {
        mainPageContainer.onCurrentPageChanged -= OnPageChanged;
        giftPageContainer.onCurrentPageChanged -= OnPageChanged;
        // The containers belong to the window, but NetLetterInfo may be gone by now.
        if (Instance is not { } letters) return;
        letters.OnLetterListUpdated -= OnLetterListUpdated;
        letters.OnLetterReaded -= RefreshItem;
        letters.OnLetterAppendixGetted -= RefreshItem;
        letters.OnLetterDeleted -= OnLetterDeleted;
        letters.OnDontBeRequestGiftChanged -= OnDontBeRequestGiftChanged;
        letters.OnNewLetter -= OnNewLetter;
    }

    // ---- pages

    public Page? GetCurrentPage() => mainPageContainer.currentPage is { key: SystemLetter or SystemMessage } page ? page : giftPageContainer.currentPage;

    /// <summary>
    /// The arms are tried in order, so the gift page counts only when the main page is neither of
    /// the first two. With "giftLetter" and "beGivedGift" this gives Give, with "systemMessage" and
    /// "beGivedGift" it gives SystemMessage.
    /// </summary>
    public LetterType GetCurrentLetterType() => (mainPageContainer.currentPage?.key, giftPageContainer.currentPage?.key) switch
    {
        (null or SystemLetter, _) => LetterType.System,
        (SystemMessage, _) => LetterType.SystemMessage,
        (_, null or BeRequestedGift) => LetterType.Request,
        _ => LetterType.Give,
    };

    void OnPageChanged(Page? page) => RefreshContent();

    public void RefreshContent()
    {
        if (GetCurrentPage() is not { } page)
        {
            Logger.Error("LetterWindow RefreshConent failed, not found current page");
            return;
        }
        var type = GetCurrentLetterType();
        var letters = Instance.GetLetterList(type);
        // A page without a control leaves the list under its former parent.
        if (page.control) listView.Node.SetParent(page.control.Node);
        listView.Clear();
        foreach (var letter in letters)
        {
            // The number becomes the key by which RefreshItem and OnLetterDeleted find the row,
            // and from which OnNewLetter reads the newest letter.
            if (listView.AddItem(letter.serialNo) is not LetterListViewItem item)
            {
                Logger.Error("add list view item failed.");
                continue;
            }
            item.onGetAppendixClick += static item => Instance.GetAppendix([item.letter.serialNo]);
            item.RefreshContent(letter);
        }
        // The rows are new, so the letter that is still being read has to be marked again.
        if (letterInfoForm.Node.Active && letterInfoForm.letter is { } open) listView.currentSelected = listView.GetItem(open.serialNo);
        RefreshAmount();
        getAllAppendixButton?.Node.Active = type == LetterType.System;
        readAllLetterButton?.Node.Active = type == LetterType.SystemMessage;
        deleteAllLetterButton?.Node.Active = type is LetterType.System or LetterType.SystemMessage;
        refusal?.Active = type is LetterType.Request or LetterType.Give;
        OnDontBeRequestGiftChanged();
    }

    void RefreshAmount()
    {
        var amount = listView.viewItemList.Count;
        letterAmount?.text = TextManager.GetText("letterAmount", amount, MaxPageSize);
        nothing?.Active = amount == 0;
    }

    // ---- what the server tells

    void OnLetterListUpdated(LetterType letterType)
    {
        // Another page needs nothing now, as it fetches its letters when it is opened.
        if (letterType == GetCurrentLetterType()) RefreshContent();
    }

    /// <summary>
    /// A letter of another page has no row here, and then nothing happens.
    /// </summary>
    void RefreshItem(Letter letter) => (listView.GetItem(letter.serialNo) as LetterListViewItem)?.RefreshContent(letter);

    void OnLetterDeleted(LetterType letterType, long serialNo)
    {
        // Many can go at once: the others keep their rows.
        listView.RemoveItem(serialNo);
        RefreshAmount();
    }

    void OnNewLetter(LetterType letterType)
    {
        if (letterType != GetCurrentLetterType()) return;
        var rows = listView.viewItemList;
        // Asks only for what is missing. If the first row has number 41 and there are 30 rows, it
        // asks from 42 on, for at most MaxPageSize - 30 letters; an empty list asks from 0. This
        // relies on the newest letter standing first.
        Instance.QueryLetterList(letterType, rows is [{ key: long newest }, ..] ? newest + 1 : 0, MaxPageSize - rows.Count);
    }

    void OnDontBeRequestGiftChanged() => dontBeRequestGiftToggle?.isOn = Instance.dontBeRequestGift;

    // ---- what the player does

    void OnLetterListViewItemClicked(ListViewItem item)
    {
        if (item is LetterListViewItem { letter: { } letter }) letterInfoForm.Show(letter);
    }

    void OnGetAllAppendixButtonClick()
    {
        // Gathered before the gifts are asked for, so it holds what was unread at the click,
        // whatever GetAppendix changes.
        var unread = Unread();
        Instance.GetAppendix(Serials(Listed.Where(static letter => letter.appendixState == AppendixState.Has)));
        Instance.SetReaded(unread);
    }

    void OnReadAllLetterButtonClick() => Instance.SetReaded(Unread());

    /// <summary>
    /// Spares unread letters and those with waiting gifts, so nothing is lost unseen.
    /// </summary>
    void OnDeleteAllLetterButtonClick() =>
        Instance.DeleteLetter(Serials(Listed.Where(static letter => letter.readed && letter.appendixState != AppendixState.Has)));

    long[] Unread() => Serials(Listed.Where(static letter => !letter.readed));

    /// <summary>
    /// Copies the numbers at once, so later changes to the rows do not touch a request.
    /// </summary>
    static long[] Serials(IEnumerable<Letter> letters) => [.. letters.Select(static letter => letter.serialNo)];

    void OndontBeRequestGiftToggleValueChanged(bool value)
    {
        // OnDontBeRequestGiftChanged sets the toggle from the server's value. The comparison keeps
        // that from going back as a new request.
        if (value != Instance.dontBeRequestGift) Instance.DontBeRequest(value);
    }
}
