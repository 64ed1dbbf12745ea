using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>Pages of which one is shown, with a tab for each.</summary>
public sealed class PageContainer : Component
{
    const int MostPages = 15;
    /// <summary>Height that the tabs take from pages which are made here.</summary>
    const float Strip = 32;

    Page? mCurrentPage;

    /// <summary>It makes, hides and destroys what its pages show; otherwise their owner does.</summary>
    public bool deletePageControl = true;
    /// <summary>Where new pages get their tabs; without it they have none.</summary>
    public LayoutGroup? buttonContainer;
    /// <summary>None leaves the tabs as their template shows them.</summary>
    public PageButtonInfo? buttonInfo;
    public List<Page> pages = [];
    /// <summary>Also when the present page is chosen again, and with none when there is no page any more.</summary>
    public EventList<Page?> onCurrentPageChanged = new();

    [JsonIgnore]
    public Page? currentPage
    {
        get => mCurrentPage;
        set
        {
            mCurrentPage = value;
            RefreshControls();
            onCurrentPageChanged.Raise(value);
        }
    }

    /// <summary>-1 without one. What is no page is ignored.</summary>
    [JsonIgnore]
    public int currentPageIndex
    {
        get => mCurrentPage == null ? -1 : pages.IndexOf(mCurrentPage);
        set
        {
            if (GetPageByIndex(value) is { } page) currentPage = page;
        }
    }

    protected override void OnCreated()
    {
        foreach (var page in pages) Follow(page.button);
        if (pages.Count > 0) currentPage = mCurrentPage ?? pages[0];
    }

    void Follow(PageButton? button)
    {
        if (!button) return;
        // Pages may have come before this woke.
        button.onValueChanged -= OnPageButtonValueChanged;
        button.onValueChanged += OnPageButtonValueChanged;
    }

    public void OnPageButtonValueChanged(PageButton button, bool value)
    {
        // The page whose tab is only being brought in line is the current one already.
        if (value && pages.Find(page => page.button == button) is { } chosen && chosen != mCurrentPage) currentPage = chosen;
    }

    // ---- pages that come and go

    public Page AddPage(object? key, string title, Rect? pageControl = null)
    {
        var page = new Page { key = key, control = pageControl ?? (deletePageControl ? MakeControl() : null), button = buttonContainer ? MakeButton(buttonContainer) : null };
        if (page.button != null)
        {
            page.button.Node.Name = $"PageButton{pages.Count}";
            page.button.text = title;
            Follow(page.button);
        }
        pages.Add(page);
        if (pages.Count == 1) currentPage = page;
        // All: the new tab is a copy of one that may be on, and then it has turned off the others of its group.
        else RefreshControls();
        return page;
    }

    Rect MakeControl() => new Node($"Page{pages.Count}", Node).Add(new Rect { anchorMin = Vector2.Zero, anchorMax = Vector2.One, sizeDelta = new(0, -Strip), anchoredPosition = new(0, -Strip / 2) });

    PageButton MakeButton(LayoutGroup container)
    {
        if (pages is [{ button: { } first }, ..] && first)
        {
            var copy = first.Node.Clone(container.Node);
            copy.Active = true;
            return copy.Get<PageButton>()!;
        }
        var node = new Node(parent: container.Node);
        node.Add(new Rect { sizeDelta = new(128, 32) });
        node.Add<Image>();
        var title = new Node("Title", node);
        title.Add(new Rect { anchorMin = Vector2.Zero, anchorMax = Vector2.One, sizeDelta = Vector2.Zero });
        return node.Add(new PageButton { title = title.Add(new Label { align = Align.Center }) });
    }

    public void RemovePage(int index) => RemovePage(GetPageByIndex(index));
    public void RemovePage(object key) => RemovePage(GetPage(key));

    public void RemovePage(Page? page)
    {
        if (page == null || !pages.Remove(page)) return;
        Destroy(page);
        if (page == mCurrentPage) currentPage = pages.FirstOrDefault();
    }

    void Destroy(Page page)
    {
        if (deletePageControl) page.control?.Node.Destroy();
        page.button?.Node.Destroy();
    }

    public void Clear()
    {
        pages.ForEach(Destroy);
        pages.Clear();
        currentPage = null;
    }

    /// <summary>Makes it that many pages with these keys and titles. None of them is current.</summary>
    public void Resize(IReadOnlyList<(object? Key, string Title)> pageContents)
    {
        var count = pageContents.Count;
        if (count is < 1 or > MostPages) throw new ArgumentException($"Resize page count failed, count:{count}");
        while (pages.Count > count) RemovePage(pages.Count - 1);
        while (pages.Count < count) AddPage(pages.Count, "");
        foreach (var (page, (key, title)) in pages.Zip(pageContents))
        {
            page.key = key;
            page.button?.text = title;
        }
        currentPage = null;
    }

    // ---- single pages

    public Page? GetPage(object key) => pages.Find(page => page.key != null && page.key.Equals(key));
    public Page? GetPageByIndex(int index) => pages.ElementAtOrDefault(index);
    public void SetPageKey(int index, object? key) => GetPageByIndex(index)?.key = key;

    public void SetPageActive(int index, bool active)
    {
        if (GetPageByIndex(index) is not { } page) return;
        Show(page, active);
        // A page that may be seen again does not cover the current one.
        if (active) RefreshPage(page);
    }

    public void HideAllPage() => pages.ForEach(page => Show(page, false));

    void Show(Page page, bool shown)
    {
        page.button?.Node.Active = shown;
        if (deletePageControl) page.control?.Node.Active = shown;
    }

    // ---- looks

    public void RefreshControls() => pages.ForEach(RefreshPage);

    public void RefreshPage(Page page)
    {
        var selected = page == mCurrentPage;
        if (page.button is { } button && button)
        {
            button.isOn = selected;
            if (buttonInfo != null) Paint(button, buttonInfo, selected);
        }
        // What stands elsewhere is shown by its owner.
        if (page.control is { } control && control && control.Node.Parent == Node) control.Node.Active = selected;
    }

    static void Paint(PageButton button, PageButtonInfo info, bool selected)
    {
        button.image?.sprite = selected ? info.selectImage : info.unselectImage;
        button.image?.color = selected ? info.selectColor : info.unselectColor;
        button.title?.color = selected ? info.fontSelectColor : info.fontUnselectColor;
        button.title?.size = info.fontSize;
    }
}
