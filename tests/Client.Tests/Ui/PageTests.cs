/*
 * Tests a container of pages with tabs, and a simpler page switcher. Make returns a container that
 * is still inactive, so a test can choose a page first and then wake it through its node. Shown
 * returns the keys of the visible pages and also asserts that exactly their tabs are on, so each
 * call checks both sides. Page changes go into a shared list of notes, from which their number and
 * order are read.
 */
using Skarn.Platform;
using Rect = Skarn.Platform.Rect;

namespace Skarn.Client.Tests;

public sealed class PageTests : IDisposable
{
    readonly TestClient _client = new();
    readonly Node _canvas = new Node("Canvas").Add<Canvas>().Node;
    readonly List<string> _notes = [];

    public void Dispose() => _client.Dispose();

    /// <summary>With that many pages "0", "1" ..., whose tabs share a group as they do in windows.</summary>
    PageContainer Make(int count)
    {
        var node = new Node("Pages", _canvas, active: false);
        node.Add<Rect>();
        var tabs = new Node("Tabs", node);
        tabs.Add<Rect>();
        var group = tabs.Add<ToggleGroup>();
        var container = node.Add(new PageContainer { buttonContainer = tabs.Add<Row>() });
        for (var i = 0; i < count; i++)
        {
            var tab = new Node($"Tab{i}", tabs);
            tab.Add<Rect>();
            tab.Add<Image>();
            // The pages' nodes stand beside the node of the tabs, under the container.
            container.pages.Add(new() { key = $"{i}", control = new Node($"{i}", node).Add<Rect>(), button = tab.Add(new PageButton { group = group }) });
        }
        container.onCurrentPageChanged += page => _notes.Add($"{page?.key ?? "none"}");
        return container;
    }

    /// <summary>The pages whose contents are seen, and those whose tabs are on: they must be the same.</summary>
    static string Shown(PageContainer container)
    {
        var shown = string.Concat(container.pages.Where(static page => page.control!.Node.Active).Select(static page => page.key));
        Assert.Equal(shown, string.Concat(container.pages.Where(static page => page.button!.isOn).Select(static page => page.key)));
        return shown;
    }

    [Fact]
    public void One_page_is_shown_and_its_tab_is_on()
    {
        var container = Make(3);
        container.Node.Active = true;
        Assert.Equal("0", Shown(container));
        _client.Tap(container.pages[2].button!.Node);
        Assert.Equal("2", Shown(container));
        // Nothing switches the last tab off.
        _client.Tap(container.pages[2].button!.Node);
        container.currentPageIndex = 1;
        // With three pages, 3 is out of range and page 1 stays.
        container.currentPageIndex = 3;
        Assert.Equal(("1", 1), (Shown(container), container.currentPageIndex));
        container.currentPageIndex = 1;
        // Four notes for three pages opened: an assignment that leaves the page as it is can still
        // be told, while the second tap on the same tab is not.
        Assert.Equal(["0", "2", "1", "1"], _notes);
    }

    [Fact]
    public void A_page_can_be_chosen_before_its_window_wakes()
    {
        var container = Make(3);
        // Waking opens page 0 if nothing was chosen; it must not overwrite an earlier choice.
        container.currentPageIndex = 1;
        container.Node.Active = true;
        Assert.Equal("1", Shown(container));
    }

    [Fact]
    public void Pages_come_and_go()
    {
        var container = Make(1);
        container.Node.Active = true;
        // A page added beside a current one does not take its place.
        var added = container.AddPage("new", "New");
        Assert.Equal("0", Shown(container));
        container.currentPage = added;
        // By now "0" is not the current page, so removing it changes nothing that is seen.
        container.RemovePage("0");
        Assert.Equal("new", Shown(container));
        container.AddPage("last", "Last");
        // This removes the current page itself, and the one that is left takes over.
        container.RemovePage(added);
        Assert.Equal("last", Shown(container));

        // After a resize no page is chosen, and the index is -1 until one is set.
        container.Resize([("a", "A"), ("b", "B")]);
        Assert.Equal(("", -1), (Shown(container), container.currentPageIndex));
        container.currentPage = container.GetPage("b");
        Assert.Equal("b", Shown(container));
        // Neither 0 nor 16 pages are accepted, and the message names the count.
        foreach (var count in (int[])[0, 16])
            Assert.Equal($"Resize page count failed, count:{count}", Assert.Throws<ArgumentException>(() => container.Resize(new (object?, string)[count])).Message);
        container.Clear();
        _client.Step();
        // The one child left is the node of the tabs. The count is taken after a step, when the
        // removed pages are gone.
        Assert.Equal((-1, 1), (container.currentPageIndex, container.Node.Children.Count));
        // Without a tab to copy one is made.
        container.AddPage("first", "First");
        // As there was no current page, the added one becomes current by itself.
        Assert.Equal(("first", "First"), (Shown(container), container.pages[0].button!.title!.text));
    }

    [Fact]
    public void A_page_that_may_be_seen_again_does_not_cover_the_current_one()
    {
        var container = Make(2);
        container.Node.Active = true;
        // Nothing is current after this, so page 0, the first to be allowed again, is shown. Page
        // 1 gets only its tab back.
        container.HideAllPage();
        container.SetPageActive(0, true);
        container.SetPageActive(1, true);
        Assert.Equal("0", Shown(container));
        Assert.True(container.pages[1].button!.Node.Active);
    }

    [Theory]
    [InlineData(null, "0+")]
    [InlineData(1, "1+")]       // asked for before the first frame
    public void The_page_switcher_shows_one_page_and_makes_its_item_larger(int? first, string opened)
    {
        var node = new Node("Switcher", _canvas, active: false);
        var control = node.Add(new PageControl { magnification = 1.5f });
        // The pages are handed over while the node is inactive, so they are there when the control
        // wakes.
        control.pageDatas = [.. Enumerable.Range(0, 3).Select(i => new PageData { page = new Node($"{i}", node), pageButton = new Node($"Item{i}", node).Add<PageItem>() })];
        control.onOpen += index => _notes.Add($"{index}+");
        control.onClose += index => _notes.Add($"{index}-");
        node.Active = true;
        // Asked for after waking but before the first step, the page is the only one opened; there
        // is no "0+" before it.
        if (first is { } asked) control.CurrentPage = asked;
        _client.Step();
        Assert.Equal([opened], _notes);

        control.CurrentPage = 2;
        // The same page again and an index past the end are both ignored without a note.
        control.CurrentPage = 2;
        control.CurrentPage = 3;
        // The new page opens before the old one closes. Replace turns the opening note into the
        // closing one, "1+" into "1-".
        Assert.Equal([opened, "2+", opened.Replace('+', '-')], _notes);
        // A page counts as 1 only if it is visible and its item has 1.5 times the size.
        Assert.Equal("001", string.Concat(control.pageDatas.Select(static data => data.page.Active && data.pageButton.Node.LocalScale.X == 1.5f ? 1 : 0)));
    }
}
