using System.Numerics;

namespace Skarn.Client;

/// <summary>Switches between a few pages; the item of the one that is shown grows.</summary>
public sealed class PageControl : Component
{
    /// <summary>The page that was asked for last.</summary>
    int index;

    public PageData[] pageDatas = [];
    public Color normalColor = Color.White, selectColor = new(1, 0.92156863f, 0.015686275f);
    public float magnification = 1;
    public EventList<int> onOpen = new(), onClose = new();

    public int getIndex() => index;

    /// <summary>What is no page is ignored.</summary>
    public int CurrentPage
    {
        set
        {
            if (value < 0 || value >= pageDatas.Length) return;
            // Before its first frame an item cannot be switched on: it looks here then.
            index = value;
            pageDatas[value].pageButton.On = true;
        }
    }

    protected override void OnCreated()
    {
        for (var i = 0; i < pageDatas.Length; i++)
        {
            (pageDatas[i].pageButton.pageControl, pageDatas[i].pageButton.index) = (this, i);
            pageDatas[i].page.Active = false;
        }
    }

    public void OnPageChanged(int chosen)
    {
        index = chosen;
        Show(chosen, true);
        for (var i = 0; i < pageDatas.Length; i++)
            if (i != chosen) Show(i, false);
    }

    void Show(int which, bool shown)
    {
        var data = pageDatas[which];
        data.label?.color = shown ? selectColor : normalColor;
        data.pageButton.Node.LocalScale = new Vector3(shown ? magnification : 1);
        if (!shown) data.pageButton.On = false;
        if (data.page.Active == shown) return;
        data.page.Active = shown;
        (shown ? onOpen : onClose).Raise(which);
    }
}
